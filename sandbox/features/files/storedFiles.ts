import path from 'node:path';
import { refuse } from '../../core/refusal';
import { Reply } from '../../core/reply';
import { defineState, newSecret, type World } from '../../core/world';
import { type Circle, roleIn } from '../../directory/memberships';

export type StoredFile = {
  idFichero: number;
  /** Who uploaded it. */
  idPersona: number;
  name: string;
  extension: string;
  serverFileName: string;
  tipoFichero: number;
  bytes: Buffer;
  /** Who may read it besides that person. The feature that publishes the file sets it. */
  audience?: Circle | 'everyone';
};

const files = defineState((): StoredFile[] => []);

/** Only these are shown in place. Anything else, HTML and SVG above all, could run script on the app's origin. */
const inlineTypes = new Map(
  Object.entries({
    png: 'image/png',
    jpg: 'image/jpeg',
    jpeg: 'image/jpeg',
    gif: 'image/gif',
    webp: 'image/webp',
    bmp: 'image/bmp',
    pdf: 'application/pdf',
    txt: 'text/plain; charset=utf-8',
    mp3: 'audio/mpeg',
    m4a: 'audio/mp4',
    ogg: 'audio/ogg',
    wav: 'audio/wav',
    mp4: 'video/mp4',
    webm: 'video/webm',
  }),
);

export const isPicture = ({ extension }: StoredFile) => inlineTypes.get(extension)?.startsWith('image/') === true;

export function storeFile(world: World, fields: Omit<StoredFile, 'idFichero' | 'extension' | 'serverFileName'>) {
  const extension = path.extname(fields.name).replace(/\W/g, '').toLowerCase();
  const serverFileName = extension ? `${newSecret(16)}.${extension}` : newSecret(16);
  const file: StoredFile = { ...fields, idFichero: world.newId(), extension, serverFileName };
  files(world).push(file);
  return file;
}

const missing = () => refuse('No existe el fichero', { http: 404 });

export const fileById = (world: World, id: number) => files(world).find((file) => file.idFichero === id) ?? missing();

export const fileByServerName = (world: World, name: string) =>
  files(world).find((file) => file.serverFileName === name) ?? missing();

export const mayRead = (world: World, { idPersona: owner, audience }: StoredFile, idPersona: number) =>
  owner === idPersona || audience === 'everyone' || (audience && roleIn(world, audience, idPersona));

export function fileReply({ name, extension, bytes }: StoredFile, download = false) {
  const type = inlineTypes.get(extension);
  const encodedName = encodeURIComponent(name).replace(/['()*]/g, (mark) => `%${mark.charCodeAt(0).toString(16)}`);
  return new Reply(type ?? 'application/octet-stream', bytes, {
    'accept-ranges': 'bytes',
    'content-disposition': `${type && !download ? 'inline' : 'attachment'}; filename*=UTF-8''${encodedName}`,
  });
}
