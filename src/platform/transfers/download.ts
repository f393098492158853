/*
 * Streams an HTTP answer into a file, chunk by chunk, and returns its size and headers. Files,
 * `fetch` and `open` are passed in, so this code holds the order of steps and no platform calls.
 * Once an answer is there, a failure at any step deletes the partial file and is rethrown.
 */
import type { Files } from '../files';

export type DownloadRequest = {
  url: string;
  to: string;
  method?: 'GET' | 'POST';
  headers?: Record<string, string>;
  body?: string;
  /** `total` is 0 when the server does not tell it. */
  onProgress?: (received: number, total: number) => void;
  signal?: AbortSignal;
};

/** The names of the headers are in lower case. */
export type DownloadResult = { size: number; headers: Record<string, string> };

type Bytes = Uint8Array<ArrayBuffer>;
type Answer = Pick<Response, 'ok' | 'status' | 'headers'> & { body: ReadableStream<Bytes> | null };

type Facilities = {
  files: Files;
  fetch(url: string, init: Pick<DownloadRequest, 'method' | 'headers' | 'body' | 'signal'>): Promise<Answer>;
  open(path: string): Promise<{ write(bytes: Bytes): unknown; close(): unknown }>;
};

let downloads = 0;

/** Streams into a file of its own and renames that at the end, so that half a file never passes for a whole one. */
export async function downloadWith(
  { url, to, onProgress, ...init }: DownloadRequest,
  { files, fetch, open }: Facilities,
): Promise<DownloadResult> {
  const answer = await fetch(url, init);
  const reader = answer.body?.getReader();
  // The counter keeps two downloads that start in the same millisecond from sharing a file.
  const partial = `${files.cache}/downloading/${Date.now()}-${downloads++}`;
  try {
    const { ok, status } = answer;
    if (!ok) throw Object.assign(new Error(`Request failed with status code ${status}`), { status });
    const headers: Record<string, string> = {};
    answer.headers.forEach((value, name) => {
      headers[name.toLowerCase()] = value;
    });
    // Under a content encoding the length counts encoded bytes, while the chunks may come decoded,
    // so the total is treated as unknown. A missing length gives NaN, which becomes 0 too.
    const total = headers['content-encoding'] ? 0 : Number(headers['content-length']) || 0;

    let size = 0;
    const file = await open(partial);
    try {
      for (let chunk = await reader?.read(); chunk && !chunk.done; chunk = await reader?.read()) {
        await file.write(chunk.value);
        size += chunk.value.length;
        onProgress?.(size, total);
      }
    } finally {
      await file.close();
    }
    // A stream that ends quietly on an abort would otherwise be renamed as if complete.
    if (init.signal?.aborted) throw Object.assign(new Error('The download was cancelled'), { name: 'AbortError' });
    // 600 bytes of an announced 1000 throw here; an unknown total of 0 lets any size pass.
    if (size < total) throw new Error('The download was broken off');
    await files.rename(partial, to);
    return { size, headers };
  } catch (failure) {
    // `allSettled` keeps a failing cleanup from replacing the failure that the caller should see.
    await Promise.allSettled([reader?.cancel(), files.delete(partial)]);
    throw failure;
  }
}
