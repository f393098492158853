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

export type Target = UploadDestination & {
  folder?: FolderRecord;
  /** The group wants one, and the person hasn't chosen it yet. */
  lacksFolder?: boolean;
};

export type QueueListeners = {
  onStart?: (source: Source) => void;
  /** The source must stay readable until what this returns has settled. */
  onFile?: (file: UploadedFileRecord, source: Source) => unknown;
  /** Attaches the file to what is on show. It waits for another try when that gets no answer. */
  attach?: (file: UploadedFileRecord) => Promise<Outcome>;
  onBusy?: (busy: boolean) => void;
  onChange?: (files: AttachedFile[], unsent: readonly UnsentFile[]) => void;
};

/** A file that could not be sent, and where it was going. One that is `uploaded` only has to be attached. */
export type UnsentFile = { source: Source; target: Target; uploaded?: UploadedFileRecord };

type QueueState = {
  files: AttachedFile[];
  /** They wait for the person to try again, or to remove them. */
  unsent: readonly UnsentFile[];
  /** The file that is on its way: the `num`th of `total`. */
  sending?: { source: Source; idLlamada: number; fraction: number; num: number; total: number };
};

/** Keeps the files of a queue that have not arrived, also when the process or the session ends. */
export type Shelf = {
  read: () => Promise<UnsentFile[]>;
  write: (files: UnsentFile[]) => void;
  /** Gives the file in a place that the system does not clean. */
  secure: (source: Source) => Promise<Source>;
  drop: (source: Source) => void;
};

type Job = UnsentFile & {
  /** Whether it is `unsent` after a failure. Without it, whoever has added the file still holds it. */
  keeps?: boolean;
  isRetry?: boolean;
  settle: (arrived: boolean) => void;
};

export const isPicked = (source: Source): source is PickedFile => 'uri' in source;

export const nameOf = (source: Source) => (isPicked(source) ? getFilename(source) : (source.nombre ?? ''));

const ownEnvironment = () => getUserFromStore()?.entorno?.idEntorno;

const tellCancelled = () => showToast(t('MSG_subida_cancelada'), 3000);

const reasonOf = (failure: Failure) => (hasReason(failure) ? failure.text : t('MVL_intentelo_de_nuevo_en_un_momento'));

/** Sends files one after another, keeps the finished ones, and tells the person of a failure. It draws nothing. */
export function createUploadQueue(dispatch: Dispatch, listeners: () => QueueListeners, shelf?: Shelf) {
  const watchers = createListeners<void>();
  let state: QueueState = { files: [], unsent: [] };
  /** The running job and those behind it. Emptied by a cancellation, it is another list from then on. */
  let jobs: Job[] = [];
  let lastArrivals: Promise<boolean[]> | undefined;
  let finished = 0;
  let transactionID: string | undefined;

  function show(changes: Partial<QueueState>) {
    state = { ...state, ...changes };
    watchers.emit();
  }

  function setUnsent(unsent: readonly UnsentFile[]) {
    show({ unsent });
    remember();
    listeners().onChange?.(state.files, unsent);
  }

  function remember() {
    const waiting = [...state.unsent, ...jobs.filter(({ keeps }) => keeps)];
    shelf?.write(waiting.map(({ source, target, uploaded }) => ({ source, target, uploaded })));
  }

  function setFiles(files: AttachedFile[]) {
    show({ files });
    listeners().onChange?.(files, state.unsent);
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

  async function send({
    source,
    uploaded,
    target: { folder, lacksFolder: _, ...target },
  }: Job): Promise<Outcome<UploadedFileRecord>> {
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
    if (uploaded) return { ok: true, data: uploaded };
    listeners().onStart?.(source);
    const outcome = isPicked(source)
      ? await upload(source, destination, idLlamada)
      : await dispatch(copyFile({ ...destination, idFichero: source.idFichero }));
    if (!outcome.ok) return outcome;
    const marks = isPicked(source) && { ...source.dataToCallback, idImage: source.idImage };
    return { ok: true, data: { ...outcome.data, folder, ...marks } };
  }

  /** Back to rest. Whatever still waits is dropped, but for what had failed before. */
  function end() {
    const dropped = jobs;
    jobs = [];
    finished = 0;
    transactionID = undefined;
    show({ sending: undefined });
    const again = dropped.filter(({ isRetry }) => isRetry);
    if (again.length) setUnsent([...state.unsent, ...again]);
    else remember();
    listeners().onBusy?.(false);
    for (const { settle } of dropped) settle(false);
  }

  function next(own: Job[]) {
    own.shift();
    finished += 1;
  }

  async function handOver({ source, target }: Job, uploaded: UploadedFileRecord) {
    const sameSession = watchSession();
    const { onFile, attach } = listeners();
    await onFile?.(uploaded, source);
    const attached = await attach?.(uploaded);
    const isLost = attached?.ok === false && attached.failure.kind === 'noAnswer';
    const kept = isLost && ((await shelf?.secure(source)) ?? source);
    if (!sameSession()) return;
    if (kept) setUnsent([...state.unsent, { source: kept, target, uploaded }]);
    else shelf?.drop(source);
  }

  /** A failure is told, and stops none of those behind it. What the server will never take doesn't stay either. */
  async function run(own: Job[]) {
    const sameSession = watchSession();
    const isOver = () => jobs !== own || !sameSession();
    const told = new Set<string>();
    listeners().onBusy?.(true);
    for (let job = own[0]; job; job = own[0]) {
      const outcome = await send(job);
      if (isOver()) break;
      if (outcome.ok) {
        next(own);
        if (!job.uploaded) setFiles([...state.files, outcome.data]);
        void handOver(job, outcome.data);
        remember();
      } else if (outcome.failure.kind === 'cancelled') {
        tellCancelled();
        break;
      } else {
        const isRefused = hasReason(outcome.failure);
        const keeps = job.keeps && !isRefused;
        const source = (keeps && (await shelf?.secure(job.source))) || job.source;
        if (isOver()) break;
        next(own);
        if (keeps) setUnsent([...state.unsent, { source, target: job.target }]);
        else if (job.keeps) forget([job]);
        const reason = reasonOf(outcome.failure);
        const news = job.keeps && isRefused ? `${nameOf(source)}: ${reason}` : reason;
        if (!told.has(news)) void showAlert(t('MSG_error_subir_fichero'), news);
        told.add(news);
      }
      job.settle(outcome.ok);
    }
    if (jobs === own) end();
  }

  function stop() {
    if (transactionID) cancelUpload(transactionID);
    if (jobs.length) end();
  }

  async function add(added: Omit<Job, 'settle'>[]) {
    if (!added.length) return true;
    const arrivals = Promise.all(
      added.map((job) => new Promise<boolean>((settle) => void jobs.push({ ...job, settle }))),
    );
    lastArrivals = arrivals;
    remember();
    if (state.sending) show({ sending: { ...state.sending, total: finished + jobs.length } });
    else void run(jobs);
    return (await arrivals).every(Boolean);
  }

  /** With a `found` target, what had to wait for a folder goes there. */
  function retry(found?: Target) {
    const { unsent } = state;
    show({ unsent: [] });
    return add(
      unsent.map((file) => ({
        ...file,
        target: (file.target.lacksFolder && found) || file.target,
        keeps: true,
        isRetry: true,
      })),
    );
  }

  function forget(files: readonly UnsentFile[]) {
    for (const { source } of files) shelf?.drop(source);
    setUnsent(state.unsent.filter((file) => !files.includes(file)));
  }

  void shelf?.read().then((left) => left.length && setUnsent([...left, ...state.unsent]));

  return {
    getState: () => state,
    subscribe: watchers.add,
    setFiles,
    /** Sends these after what is waiting. True when all have arrived. */
    add: (sources: readonly Source[], target: Target, { keeps }: Pick<Job, 'keeps'> = {}) =>
      add(sources.map((source) => ({ source, target, keeps }))),
    retry,
    forget,
    /** Has these wait among the unsent. */
    hold: (sources: readonly Source[], target: Target) =>
      setUnsent([...state.unsent, ...sources.map((source) => ({ source, target }))]),
    /** Settles when nothing is on its way. */
    settled: async () => void (await lastArrivals),
    /** Drops the running file and those behind it, without a word. */
    stop,
    cancel() {
      stop();
      tellCancelled();
    },
  };
}

export type UploadQueue = ReturnType<typeof createUploadQueue>;
