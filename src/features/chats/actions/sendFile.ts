/*
 * Turns an uploaded file into a chat message: it sees to the local copy, finds an address to show
 * the file from, and passes both to the outbox.
 */
import { watchSession } from '@/core/sessionScope';
import { describeFile } from '@/features/files/attach/describeFile';
import { isUnsentCopy } from '@/features/files/attach/unsentFiles';
import { copyLocalFile, getFileLocalPath } from '@/features/files/localFiles';
import type { UploadedFileRecord } from '@/features/files/records';
import { files } from '@/platform/files';
import { CANCELLED, type ServerAction } from '@/service/callServer';
import { messageType } from '../codes';
import type { ChatAddress } from './messages';
import { newChatMessage } from './outbox';
import { forgetNote } from './unsentNotes';

/** `typeFile` marks a voice or video note. */
export type UploadedChatFile = UploadedFileRecord & { typeFile?: number };

/** Sends a file that the server has taken. `source` is where it lies on the device. */
export const sendFile =
  (address: ChatAddress, file: UploadedChatFile, source?: string): ServerAction =>
  async (dispatch) => {
    const sameSession = watchSession();
    const { originalFileName: nombre, serverFileName: nombreServer, extension, preview, typeFile } = file;
    const fichero = { idChat: address.idChat, nombre, nombreServer, extension, preview };
    await copyLocalFile({ file: { ...fichero, localUri: source } });
    // An unsent copy doesn't last, so the message points to the file's regular local path instead.
    const lasting = source && isUnsentCopy(source) ? getFileLocalPath({ file: fichero }) : source;
    // Failing to get a showable address costs only `localUri`; the message is still sent.
    const localUri = lasting && !typeFile ? await files.showableUri(lasting).catch(() => undefined) : undefined;
    // The awaits above may outlive the session, and the message must not enter the next one's
    // outbox.
    if (!sameSession()) return CANCELLED;
    const texto = JSON.stringify(describeFile(file, 'chat', { idEntorno: address.idEntornoChat }));
    const shown = { texto: nombre, fichero: { ...fichero, localUri }, fakeMessageFile: true };
    const sent = dispatch(newChatMessage({ ...address, texto, tipo: typeFile ?? messageType.file }, { shown }));
    // `forgetNote` deletes the recording, so it has to follow the copying and the entry into the
    // outbox. It doesn't wait for `sent`.
    if (typeFile) dispatch(forgetNote(address.idChat));
    return sent;
  };
