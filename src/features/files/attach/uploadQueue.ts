import { showAlert } from '@/components/ui/overlays/showAlert';
import { showToast } from '@/components/ui/overlays/showToast';
import { watchSession } from '@/core/sessionScope';
import { getUserFromStore } from '@/core/store/selectors';
import type { Dispatch } from '@/core/store/store';
import { nextLocalId } from '@/core/utils/uniqueID';
import { t } from '@/i18n';
import { createListeners } from '@/platform/listeners';
import { CANCELLED, type Outcome } from '@/service/callServer';
import { hasReason } from '@/service/errors/errorTexts';
import { generateTransactionID } from '@/service/pendingRequests';
import type { Failure } from '@/service/ServiceFailure';
import { cancelUpload, isBigFile } from '@/service/uploads/uploadToServer';
import { canUploadFile, copyFile, type UploadDestination, uploadCertificate, uploadFile } from '../actions/uploads';
import { getFilename, typeFiles } from '../FilesUtils';
import type { AttachedFile, FileRecord, FolderRecord, PickedFile, UploadedFileRecord } from '../records';

/** A file of the phone is uploaded; a stored one is copied by the server. */
export type Source = PickedFile | FileRecord;

export type Target = UploadDestination & { folder?: FolderRecord };

export type QueueListeners = {
  onStart?: (source: Source) => void;
  onFile?: (file: UploadedFileRecord, source: Source) => void;
  onBusy?: (busy: boolean) => void;
  onChange?: (files: AttachedFile[]) => void;
};

export type QueueState = {
  files: AttachedFile[];
  /** The file that is on its way: the `num`th of `total`. */
  sending?: { source: Source; idLlamada: number; fraction: number; num: number; total: number };
};

type Job = { source: Source; target: Target; settle?: (done: boolean) => void };

export const isPicked = (source: Source): source is PickedFile => 'uri' in source;

const ownEnvironment = () => getUserFromStore()?.entorno?.idEntorno;

function tellFailure(failure: Failure) {
  if (failure.kind === 'cancelled') return showToast(t('MSG_subida_cancelada'), 3000);
  const reason = hasReason(failure) ? failure.text : t('MVL_intentelo_de_nuevo_en_un_momento');
  void showAlert(t('MSG_error_subir_fichero'), reason);
}

/** Sends files one after another, keeps the finished ones, and tells the person of a failure. It draws nothing. */
export function createUploadQueue(dispatch: Dispatch, listeners: () => QueueListeners) {
  const watchers = createListeners<void>();
  let state: QueueState = { files: [] };
  /** The running job and those behind it. Emptied by a failure, it is another list from then on. */
  let jobs: Job[] = [];
  let finished = 0;
  let transactionID: string | undefined;

  function show(changes: Partial<QueueState>) {
    state = { ...state, ...changes };
    watchers.emit();
  }

  function setFiles(files: AttachedFile[]) {
    show({ files });
    listeners().onChange?.(files);
  }

  async function upload(picked: PickedFile, destination: UploadDestination, idLlamada: number) {
    const { uri, fileSize = 0 } = picked;
    const fileName = getFilename(picked);
    const isBig = isBigFile(fileSize);
    const own = generateTransactionID() + (isBig ? '_isBigFile' : '');
    transactionID = own;
    const getProgress = (fraction: number) => {
      if (state.sending?.idLlamada === idLlamada) show({ sending: { ...state.sending, fraction } });
    };

    const { idRed, idGrupo, tipoFichero } = destination;
    const totalSize = state.files.reduce((sum, { size }) => sum + (Number(size) || 0), fileSize);
    const idEntorno = ownEnvironment();
    const check = await dispatch(
      canUploadFile({ fileSize, totalSize, nombreFichero: fileName, idEntorno, idRed, idGrupo }),
    );
    if (!check.ok) return check;
    if (transactionID !== own) return CANCELLED;

    const transfer = { file: { uri, fileName }, idLlamada, transactionID: own, isBigFile: isBig, getProgress };
    return dispatch(
      tipoFichero === typeFiles.certificate ? uploadCertificate(transfer) : uploadFile({ ...destination, ...transfer }),
    );
  }

  async function send({ source, target: { folder, ...target } }: Job): Promise<Outcome<UploadedFileRecord>> {
    const destination = { ...target, idEntornoDestino: target.idEntornoDestino ?? ownEnvironment() };
    const idLlamada = nextLocalId();
    show({
      sending: {
        source,
        idLlamada,
        fraction: isPicked(source) ? 0 : 1,
        num: finished + 1,
        total: finished + jobs.length,
      },
    });
    listeners().onStart?.(source);
    const outcome = isPicked(source)
      ? await upload(source, destination, idLlamada)
      : await dispatch(copyFile({ ...destination, idFichero: source.idFichero }));
    if (!outcome.ok) return outcome;
    const marks = isPicked(source) && { ...source.dataToCallback, idImage: source.idImage };
    return { ok: true, data: { ...outcome.data, folder, ...marks } };
  }

  /** Back to rest. Whatever still waits is dropped. */
  function end() {
    const dropped = jobs;
    jobs = [];
    finished = 0;
    transactionID = undefined;
    show({ sending: undefined });
    listeners().onBusy?.(false);
    for (const { settle } of dropped) settle?.(false);
  }

  async function run(own: Job[]) {
    const sameSession = watchSession();
    listeners().onBusy?.(true);
    for (let job = own[0]; job; job = own[0]) {
      const outcome = await send(job);
      if (jobs !== own) return;
      if (!outcome.ok) {
        if (sameSession()) tellFailure(outcome.failure);
        break;
      }
      own.shift();
      finished += 1;
      setFiles([...state.files, outcome.data]);
      listeners().onFile?.(outcome.data, job.source);
      job.settle?.(true);
    }
    if (jobs === own) end();
  }

  function stop() {
    if (transactionID) cancelUpload(transactionID);
    if (jobs.length) end();
  }

  return {
    getState: () => state,
    subscribe: watchers.add,
    setFiles,
    /** Sends these after what is waiting. True when all have arrived; false after a failure or a cancellation. */
    add: (sources: readonly Source[], target: Target) =>
      new Promise<boolean>((settle) => {
        if (!sources.length) return settle(true);
        jobs.push(
          ...sources.map((source, index) => ({
            source,
            target,
            settle: index === sources.length - 1 ? settle : undefined,
          })),
        );
        if (state.sending) show({ sending: { ...state.sending, total: finished + jobs.length } });
        else void run(jobs);
      }),
    /** Drops the running file and those behind it, without a word. */
    stop,
    cancel() {
      stop();
      showToast(t('MSG_subida_cancelada'), 3000);
    },
  };
}

export type UploadQueue = ReturnType<typeof createUploadQueue>;
