import { toFormData } from './formData';

/** A file part has a `filename` and a `type`; its `data` is the file's address or path. */
export type Part = { name: string; data: string; filename?: string; type?: string };

export type MultipartPost = {
  url: string;
  headers: Record<string, string>;
  parts: Part[];
  onProgress(fraction: number): void;
  signal: AbortSignal;
};

export type MultipartAnswer = { status: number; body: string };

const cancelled = () => Object.assign(new Error('The upload was cancelled'), { name: 'AbortError' });

/** Resolves with any answer, whatever its status. `fetch` cannot tell an upload's progress, so it is not used. */
export async function postMultipart({ url, headers, parts, onProgress, signal }: MultipartPost) {
  const form = await toFormData(parts, headers);
  if (signal.aborted) throw cancelled();
  return new Promise<MultipartAnswer>((resolve, reject) => {
    const request = new XMLHttpRequest();
    request.open('POST', url);
    for (const [name, value] of Object.entries(form.headers)) request.setRequestHeader(name, value);
    request.upload.onprogress = ({ loaded, total }) => total > 0 && onProgress(Math.min(loaded / total, 1));
    request.onload = () => resolve({ status: request.status, body: request.responseText });
    request.onerror = request.ontimeout = () => reject(new Error('Network Error'));
    signal.addEventListener('abort', () => {
      reject(cancelled());
      request.abort();
    });
    request.send(form.body);
  });
}
