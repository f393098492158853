import { copiesFolder } from '@/core/storage/ownFiles';
import type { Id } from '@/core/utils/sameId';
import { normalizeFileName } from '@/core/utils/TextUtils';
import { files } from '@/platform/files';
import { saveVideoFrame } from '@/platform/videoThumbnail';
import { extensionOfMimeType } from '@/service/uploads/mimeTypes';
import { getChatNameByKey } from './chatFolders';
import { extensionOf, getFilename, getFilenameExtension } from './FilesUtils';
import type { FileRecord } from './records';

/** The file of a chat message. `localUri` is where one that this phone has just sent came from. */
export type ChatFile = { nombre?: string; nombreServer?: string; idChat?: Id; localUri?: string };

const THUMBNAIL_AT_MS = 100;
/** A file system takes 255 bytes for a name, and a letter may need four. */
const LONGEST_BASE = 45;

const baseOf = (name = '') => [...(normalizeFileName(name).split('.')[0] ?? '')].slice(0, LONGEST_BASE).join('');

/** Always the same path for the same file, which is how a screen finds the copy that it downloaded before. */
export function getFileLocalPath(
  asked: { file: FileRecord; isFileInfo: true } | { file: ChatFile; isFileInfo?: false },
) {
  const base = baseOf(asked.file.nombre);
  if (asked.isFileInfo) {
    const { idFichero, firma } = asked.file;
    const name = `${base}_${idFichero}${firma ? `(${firma.estado})` : ''}.${extensionOf(asked.file)}`;
    return `${copiesFolder()}/downloads/${normalizeFileName(name)}`;
  }
  const { idChat, nombreServer } = asked.file;
  const folder = idChat ? `${normalizeFileName(String(idChat))}/` : '';
  return `${copiesFolder()}/${folder}${normalizeFileName(`${base}_${nombreServer}`)}`;
}

export const existsLocalFile = (path: string) => files.check(path).then(Boolean, () => false);

/** Whether the app has a copy that is still worth opening. An office file that was edited online has another size. */
export async function hasFreshCopy(file: FileRecord) {
  const copy = await files.check(getFileLocalPath({ file, isFileInfo: true })).catch(() => null);
  return !!copy && (!file.ofimatica || !file.size || copy.size === Number(file.size));
}

/** Keeps what this phone has just sent in a chat, so that it need not be downloaded. Never fails. */
export async function copyLocalFile({ file }: { file: ChatFile }) {
  const path = getFileLocalPath({ file });
  if (file.localUri && !(await existsLocalFile(path))) await files.copy(file.localUri, path).catch(() => {});
}

const thumbnailsFolder = () => `${files.cache}/VideoThumbnails`;

/** With the stored name in it, since many videos have the same name for people. */
export const getThumbnailPath = ({ nombre, nombreServer }: ChatFile) =>
  `${thumbnailsFolder()}/thumb-${baseOf(nombre)}_${baseOf(nombreServer)}.jpeg`;

/** Makes the picture at `getThumbnailPath(file)` from the video at `path`. Never fails. */
export const createVideoThumbnail = ({ path, file }: { path: string; file: ChatFile }) =>
  saveVideoFrame(path, THUMBNAIL_AT_MS, getThumbnailPath(file)).catch(() => {});

/** The path of a picture of the video at that millisecond, or null. */
export function createVideoThumbnailWhenPauseVideo({ path, timeStamp }: { path: string; timeStamp: number }) {
  const still = `${thumbnailsFolder()}/still-${Date.now()}.jpeg`;
  return saveVideoFrame(path, timeStamp, still).then(
    () => still,
    () => null,
  );
}

/** The sub-folder of the person's downloads that a file belongs in. */
export function getUbicationFile({ idActividad, idChat, idMensaje, idTarea }: Partial<FileRecord>) {
  if (idActividad) return 'Actividades';
  if (idChat) return `Chats/${normalizeFileName(getChatNameByKey(idChat) || String(idChat))}`;
  if (idMensaje) return 'Mensajes';
  return idTarea ? 'Tareas' : undefined;
}

type Received = {
  fileName?: string | null;
  filePath?: string | null;
  mimeType?: string | null;
  subject?: string | null;
};

/** The name under which a file that another app has shared is uploaded. */
export function normalizeFilename({ fileName, filePath, mimeType, subject }: Received) {
  let name = fileName ?? '';
  if (!getFilenameExtension(name) && subject) name = subject;
  if (!getFilenameExtension(name) && filePath) name = getFilename({ uri: filePath });
  const missing = !getFilenameExtension(name) && mimeType && extensionOfMimeType(mimeType);
  return missing ? `${name}.${missing}` : name;
}
