import { t } from '@/i18n';
import { beginBackgroundUpload } from '@/platform/backgroundUpload';
import { generateTransactionID } from '../pendingRequests';
import { postUpload } from './postUpload';
import type { UploadAnswer, UploadRequest } from './records';
import { isAccepted } from './uploadFailure';

const running = new Map<string, AbortController>();

/** Background uploads are not in the in-flight list: a sign-out or an account switch lets them finish. */
export const cancelBackgroundUpload = (transactionID: string) => running.get(transactionID)?.abort();

/** Uploads one large file, also while the app is in the background. A cancelled one never settles: see `onCancelled`. */
export function requestFileBackgroundUpload(upload: UploadRequest, onCancelled?: () => void): Promise<UploadAnswer> {
  const { file, transactionID, ...data } = upload.data;
  const id = transactionID || generateTransactionID();
  const fields = Object.entries({ ...data, transactionID: id, file }).filter(
    // An empty environment gives way to the session's, which is sent in its place.
    ([name, value]) => (name === 'idEntorno' ? value : value != null),
  );

  const aborter = new AbortController();
  running.set(id, aborter);
  const notice = beginBackgroundUpload({
    id,
    title: t('MSG_subir_archivo_a_quelva'),
    text: `${t('MSG_subiendo')}...`,
    cancelLabel: t('MSG_cancelar'),
    onCancel: () => aborter.abort(),
  });
  const completed = t('MSG_subida_completada_en');
  const failed = t('MSG_se_ha_producido_un_error_subiendo_archivo');
  const cancelled = t('MSG_subida_cancelada');

  const getProgress = (fraction: number) => {
    notice.progress(Math.round(fraction * 100));
    upload.getProgress?.(fraction);
  };

  return new Promise((resolve, reject) => {
    postUpload({ ...upload, getProgress }, fields, aborter.signal)
      .finally(() => running.delete(id))
      .then(
        (answer) => {
          notice.end(isAccepted(answer) && answer.data.data ? completed : failed);
          resolve(answer);
        },
        (failure) => {
          notice.end(aborter.signal.aborted ? cancelled : failed);
          if (aborter.signal.aborted) onCancelled?.();
          else reject(failure);
        },
      );
  });
}
