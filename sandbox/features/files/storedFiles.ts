import path from 'node:path';
import type { Call } from '../../core/feature';
import { optional, record, text } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { Reply } from '../../core/reply';
import { defineState, newSecret, type World } from '../../core/world';
import { type Circle, roleIn } from '../../directory/memberships';

/** What holds a published file. The explorer's lists are worked out from it. */
export type Place = {
  idRed?: number;
  idGrupo?: number;
  idCarpeta?: number;
  idActividad?: number;
  idComentario?: string;
  idIdentidad?: number;
  idMensaje?: number;
  idTarea?: number;
  idChat?: number;
};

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
  /** Set by that feature too. */
  place?: Place;
  fecha: number;
  /** Its holder may still list it, but nobody may read it. */
  deleted?: boolean;
  infected?: boolean;
  encrypt?: boolean;
  analysed?: boolean;
  collaborative?: boolean;
  firma?: 'FIRMADO' | 'RECHAZADO' | 'ENVIADO' | 'GRAFOMÉTRICA';
};

export const allFiles = defineState((): StoredFile[] => []);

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

type NewFile = Omit<StoredFile, 'idFichero' | 'extension' | 'serverFileName' | 'fecha'> & { fecha?: number };

export function storeFile(world: World, fields: NewFile) {
  const extension = path.extname(fields.name).replace(/\W/g, '').toLowerCase();
  const serverFileName = extension ? `${newSecret(16)}.${extension}` : newSecret(16);
  const file: StoredFile = { fecha: world.clock.now(), ...fields, idFichero: world.newId(), extension, serverFileName };
  allFiles(world).push(file);
  return file;
}

const missing = () => refuse('No existe el fichero', { http: 404 });

export const fileById = (world: World, id: number) =>
  allFiles(world).find((file) => file.idFichero === id) ?? missing();

export const fileByServerName = (world: World, name: string) =>
  allFiles(world).find((file) => file.serverFileName === name) ?? missing();

export const mayRead = (world: World, { idPersona: owner, audience, deleted }: StoredFile, idPersona: number) =>
  !deleted && (owner === idPersona || audience === 'everyone' || (!!audience && !!roleIn(world, audience, idPersona)));

/** A file that the caller may read, or a refusal. */
export function myFile({ world, me }: Pick<Call, 'world' | 'me'>, idFichero: number) {
  const file = fileById(world, idFichero);
  if (file.deleted) missing();
  demand(mayRead(world, file, me.idPersona));
  return file;
}

/** The caller's upload that a descriptor names, with the name and the folder that the descriptor gives it. */
export function takeUpload({ world, me }: Pick<Call, 'world' | 'me'>, descriptor: unknown, place: Place = {}) {
  const { nombreFicheroServer, nombreFichero, idCarpeta } = record(descriptor, 'ficheros');
  const file = fileByServerName(world, text(nombreFicheroServer, 'nombreFicheroServer'));
  demand(file.idPersona === me.idPersona);
  file.name = optional(text)(nombreFichero, 'nombreFichero') ?? file.name;
  file.place = { ...file.place, ...place, ...(Number(idCarpeta) > 0 && { idCarpeta: Number(idCarpeta) }) };
  return file;
}

export function fileReply({ name, extension, bytes }: StoredFile, download = false) {
  const type = inlineTypes.get(extension);
  const encodedName = encodeURIComponent(name).replace(/['()*]/g, (mark) => `%${mark.charCodeAt(0).toString(16)}`);
  return new Reply(type ?? 'application/octet-stream', bytes, {
    'accept-ranges': 'bytes',
    'content-disposition': `${type && !download ? 'inline' : 'attachment'}; filename*=UTF-8''${encodedName}`,
  });
}
