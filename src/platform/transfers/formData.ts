import { files } from '../files';
import type { Part } from './multipart';

type Headers = Record<string, string>;

/** The body of a multipart post, and those of the wanted headers that may be set by hand. */
export type ToFormData = (parts: Part[], headers: Headers) => Promise<{ body: FormData; headers: Headers }>;

const quoted = (text: string) => `"${text.replace(/["\\\r\n]/g, encodeURIComponent)}"`;

async function toNativePart({ name, data, filename, type = '' }: Part) {
  const disposition = `form-data; name=${quoted(name)}`;
  if (filename === undefined) return { string: data, headers: { 'content-disposition': disposition } };
  const headers = { 'content-disposition': `${disposition}; filename=${quoted(filename)}`, 'content-type': type };
  return { uri: await files.showableUri(data), headers };
}

export const toFormData: ToFormData = async (parts, headers) => {
  // React Native's own parts percent-encode the file name: "año 1.pdf" would be stored as "a%C3%B1o%201.pdf".
  const nativeParts = await Promise.all(parts.map(toNativePart));
  return { body: Object.assign(new FormData(), { getParts: () => nativeParts }), headers };
};
