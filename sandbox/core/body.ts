import type { IncomingMessage } from 'node:http';
import { text } from 'node:stream/consumers';
import { pipeline } from 'node:stream/promises';
import busboy from 'busboy';
import { type RawParams, record, Upload } from './params';

async function readForm(request: IncomingMessage): Promise<RawParams> {
  const fields = new Map<string, unknown>();
  const form = busboy({ headers: request.headers, defParamCharset: 'utf8' });
  form.on('field', (name, value) => fields.set(name, value));
  form.on('file', (name, stream, { filename }) => {
    const chunks: Buffer[] = [];
    stream.on('data', (chunk: Buffer) => chunks.push(chunk));
    stream.on('end', () => fields.set(name, new Upload(filename ?? name, Buffer.concat(chunks))));
    // A cancelled upload ends the whole form with the same error, which the pipeline reports.
    stream.on('error', () => {});
  });
  await pipeline(request, form);
  return Object.fromEntries(fields);
}

/** The posted fields, from JSON or from a multipart form. */
export async function readBody(request: IncomingMessage): Promise<RawParams> {
  if (request.headers['content-type']?.startsWith('multipart/form-data')) return readForm(request);
  return record((await text(request)) || '{}', 'body');
}
