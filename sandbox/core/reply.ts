/*
 * Builds answers and writes them to the wire. Builders give a `Reply` that holds its whole body in
 * memory; `sendReply` first narrows it to the range asked for, then writes head and body, cutting
 * or slowing them if a fault says so.
 */
import type { IncomingMessage, OutgoingHttpHeaders, ServerResponse } from 'node:http';
import { setTimeout as sleep } from 'node:timers/promises';
import type { Fault } from './traffic';

/** An answer without the envelope: a file, a page, a bare value. */
export class Reply {
  readonly body: Buffer;
  readonly headers: OutgoingHttpHeaders;
  readonly http: number;

  constructor(type: string, body: Buffer | string, headers: OutgoingHttpHeaders = {}, http = 200) {
    this.body = typeof body === 'string' ? Buffer.from(body) : body;
    // Given headers come last and win over the type. `askedRange` counts on this: it passes an
    // empty type and gets the real one back from the copied headers.
    this.headers = { 'content-type': type, 'x-content-type-options': 'nosniff', ...headers };
    this.http = http;
  }
}

export const jsonReply = (value: unknown, http = 200) =>
  new Reply('application/json; charset=utf-8', JSON.stringify(value), { 'cache-control': 'no-store' }, http);

export const htmlReply = (html: string) => new Reply('text/html; charset=utf-8', html, { 'cache-control': 'no-store' });

export const escapeHtml = (text: string) => text.replace(/[&<>"']/g, (mark) => `&#${mark.charCodeAt(0)};`);

/** Players seek by asking for a range of the bytes. */
function askedRange({ headers }: IncomingMessage, reply: Reply): Reply {
  // Only a single range with a start matches; "bytes=-500" or a list of ranges gets the whole
  // body.
  const [, from, to] = headers.range?.match(/^bytes=(\d+)-(\d*)$/) ?? [];
  if (from === undefined || !reply.headers['accept-ranges']) return reply;
  const size = reply.body.length;
  const part = reply.body.subarray(Number(from), to ? Number(to) + 1 : size);
  const range = part.length ? `${from}-${Number(from) + part.length - 1}` : '*';
  return new Reply('', part, { ...reply.headers, 'content-range': `bytes ${range}/${size}` }, part.length ? 206 : 416);
}

export async function sendReply(response: ServerResponse, whole: Reply, fault?: Fault) {
  const { http, headers, body } = askedRange(response.req, whole);
  // The length is that of the full body even when a fault sends less, which lets the client notice
  // that the answer broke off.
  response.writeHead(http, { ...headers, 'content-length': body.length });
  if (fault?.kind === 'cut' || fault?.kind === 'loseAnswer' || fault?.kind === 'breakOff') {
    // The head always goes out: a browser silently repeats a call whose kept-alive connection ends without a byte.
    response.flushHeaders();
    response.write(body.subarray(0, fault.kind === 'breakOff' ? body.length / 2 : 0));
    response.socket?.end();
  } else if (fault?.kind === 'slow') {
    // Twenty steps a second: 1000 bytes per second become 50 bytes every 50 ms. The loop stops
    // early once the connection is gone.
    const step = Math.ceil(fault.bytesPerSecond / 20);
    for (let sent = 0; sent < body.length && !response.destroyed; sent += step) {
      response.write(body.subarray(sent, sent + step));
      await sleep(50);
    }
    response.end();
  } else {
    response.end(body);
  }
}
