import { getUserAgent } from '@/core/LocalStore';
import { onSessionEnd, watchSession } from '@/core/sessionScope';
import type { Id } from '@/core/utils/sameId';
import { normalizeFileName } from '@/core/utils/TextUtils';
import { uniqueID } from '@/core/utils/uniqueID';
import { t } from '@/i18n';
import { files } from '@/platform/files';
import { saveToDownloads } from '@/platform/openFile';
import type { DownloadRequest } from '@/platform/transfers/download';
import { CANCELLED, type Outcome, type ServerAction } from '@/service/callServer';
import { mimeTypeOf } from '@/service/uploads/mimeTypes';
import { downloadManagerSlice } from '../downloadManagerSlice';
import { getFilenameExtension, getURLFile, isInfected, typeFiles } from '../FilesUtils';
import { getFileLocalPath, getUbicationFile } from '../localFiles';
import type { FileRecord } from '../records';

const { actions } = downloadManagerSlice;

/** The file host tells some refusals with a 200 and a short body. */
const LONGEST_REFUSAL = 2000;
const RECENT_KINDS: unknown[] = (['activity', 'comment', 'message', 'task', 'chat', 'fileForm'] as const).map(
  (kind) => typeFiles[kind],
);

const failed = (kind: 'refused' | 'noAnswer'): Outcome<never> => ({
  ok: false,
  failure: { kind, text: t('MSG_no_se_ha_podido_descargar_el_archivo') },
});

async function isRefusal(path: string, size: number) {
  try {
    return size < LONGEST_REFUSAL && JSON.parse(await files.read(path)).status === 'ERROR';
  } catch {
    return false;
  }
}

type Downloaded = { path: string; headers: Record<string, string> };

/**
 * Fetches anything of the platform into `to`. Only a whole file that is no refusal gets there. It tells nobody of a
 * failure, whose text is fit to show, and the session's end cancels it.
 */
export async function downloadTo({ to, signal, headers, ...request }: DownloadRequest): Promise<Outcome<Downloaded>> {
  const aborter = new AbortController();
  const abort = () => aborter.abort();
  const stopWatching = onSessionEnd(abort);
  if (signal?.aborted) abort();
  signal?.addEventListener('abort', abort);
  const unchecked = `${files.cache}/downloading/unchecked-${uniqueID()}`;
  try {
    const sent = { 'User-Agent': await getUserAgent(), ...headers };
    const answer = await files.download({ ...request, headers: sent, to: unchecked, signal: aborter.signal });
    if (await isRefusal(unchecked, answer.size)) return failed('refused');
    if (aborter.signal.aborted) return CANCELLED;
    await files.rename(unchecked, to);
    return { ok: true, data: { path: to, headers: answer.headers } };
  } catch (error) {
    const { status = 500 } = error as { status?: number };
    return aborter.signal.aborted ? CANCELLED : failed(status < 500 ? 'refused' : 'noAnswer');
  } finally {
    stopWatching();
    signal?.removeEventListener('abort', abort);
    await files.delete(unchecked).catch(() => {});
  }
}

/** Leaves a copy where the person finds downloads. The app's own copy serves when that fails. */
export async function copyToDownloadFolder({ path, headers }: Downloaded, fileName: string, folder?: string) {
  const name = normalizeFileName(fileName);
  const mimeType = headers['content-type']?.split(';')[0]?.trim() || mimeTypeOf(name);
  await saveToDownloads({ path, name, mimeType }, folder ? `Quelva/${folder}` : 'Quelva').catch(() => {});
}

const addressOf = (file: FileRecord) =>
  getURLFile({
    file,
    // A mail is fetched as the server shows it, not as an attachment.
    download: getFilenameExtension(file.nombre) !== 'eml',
    marcarReciente: RECENT_KINDS.includes(Number(file.tipoArchivo)),
  }) + (file.firma?.estado === 'FIRMADO' ? '&firmado=true' : '');

const downloadFileRequest = new Map<string, { aborter: AbortController; outcome: Promise<Outcome<string>> }>();
onSessionEnd(() => downloadFileRequest.clear());

export const isOnItsWay = (idFichero: Id) => downloadFileRequest.has(String(idFichero));

export const cancelDownload = (idFichero: Id) => downloadFileRequest.get(String(idFichero))?.aborter.abort();

/**
 * Downloads a stored file to its local path, which it gives, and shows the progress in the download manager. Asked
 * for a file that is on its way, it waits for that download.
 */
export const handeDownloadFile =
  (file: FileRecord): ServerAction<string> =>
  async (dispatch) => {
    if (isInfected(file)) return { ok: false, failure: { kind: 'refused', text: t('MSG_contiene_malware') } };
    const id = String(file.idFichero);
    const running = downloadFileRequest.get(id);
    if (running) return running.outcome;

    const sameSession = watchSession();
    const aborter = new AbortController();
    let shown = 0;
    function onProgress(received: number, total: number) {
      const expected = total || Number(file.size);
      const progress = expected ? Math.min(Math.round((received / expected) * 100) / 100, 1) : 0;
      if (progress === shown || !sameSession()) return;
      shown = progress;
      dispatch(actions.DOWNLOAD_MANAGER_ADD_PROGRESS({ file, progress }));
    }

    async function run(): Promise<Outcome<string>> {
      const to = getFileLocalPath({ file, isFileInfo: true });
      const outcome = await downloadTo({ url: addressOf(file), to, onProgress, signal: aborter.signal });
      if (outcome.ok) await copyToDownloadFolder(outcome.data, file.nombre || id, getUbicationFile(file));
      if (!sameSession()) return CANCELLED;
      downloadFileRequest.delete(id);
      const end = outcome.ok
        ? { progress: 1, pathToShow: to }
        : {
            progress: 0,
            error: outcome.failure.kind === 'cancelled' ? t('MSG_descarga_cancelada') : outcome.failure.text,
          };
      dispatch(actions.DOWNLOAD_MANAGER_FINISH_DOWNLOAD({ file, ...end }));
      return outcome.ok ? { ok: true, data: to } : outcome;
    }

    dispatch(actions.DOWNLOAD_MANAGER_INIT_DOWNLOAD({ file }));
    const outcome = run();
    downloadFileRequest.set(id, { aborter, outcome });
    return outcome;
  };
