/*
 * Holds the explorer's files once by id, with each list keeping only ids, so that one change to a
 * record shows in every list that names it. The clipboard keeps its own copies of records, which
 * is why changes and deletions are applied there as well. Beside them stand the id of the last
 * started upload and the stage it has reached.
 */
import { type Cases, defineSlice, typesOf } from '@/core/store/defineSlice';
import { type Id, sameId } from '@/core/utils/sameId';
import type { FileRecord } from './records';

/** What the server is doing with a file that it has received. */
type UploadStage = 'virusscan' | 'uploaded' | 'preview' | 'encrypt';

export type CopiedFileRecord = FileRecord & { copiedAt: number };

export interface FilesState {
  /** The files of the explorer's lists. */
  byId: Record<string, FileRecord>;
  /** Their ids, by list. A list that is opened again shows these while it is read anew. */
  lists: Record<string, Id[]>;
  /** The app's own clipboard, by id. */
  ficherosCopiados: Record<string, CopiedFileRecord>;
  /** The upload that was started last, and how far the server is with it. */
  callId: number | null;
  type: UploadStage | null;
}

const initial: FilesState = { byId: {}, lists: {}, ficherosCopiados: {}, callId: null, type: null };

const reaches = (type: UploadStage) => () => ({ type });

/**
 * Patches the file in both places where a record may live. A map that doesn't hold the id is
 * returned as it was, so a change to an unknown file never creates a half-filled record.
 */
function change(state: FilesState, { idFichero }: { idFichero: Id }, changes: Partial<FileRecord>) {
  const patched = <File>(files: Record<string, File>) =>
    files[idFichero] ? { ...files, [idFichero]: { ...files[idFichero], ...changes } } : files;
  return { byId: patched(state.byId), ficherosCopiados: patched(state.ficherosCopiados) };
}

/**
 * Object keys are strings while ids may be numbers, hence `sameId` and not `===`.
 */
const withoutCopies = ({ ficherosCopiados }: FilesState, ids: readonly Id[]) =>
  Object.fromEntries(Object.entries(ficherosCopiados).filter(([id]) => !ids.some((gone) => sameId(gone, id))));

/**
 * Kept apart from the other cases so that `FILE_CHANGES` can be derived from exactly these.
 */
const fileChanges = {
  FILES_UPDATE_FILE_NAME: (state, file: { idFichero: Id; nombre: string }) =>
    change(state, file, { nombre: file.nombre }),
  FILES_CHANGE_FILE_OFFICE_PERMISSIONS: (state, file: { idFichero: Id; puedenEditarTodos: boolean }) =>
    change(state, file, { puedenEditarTodos: file.puedenEditarTodos }),
  FILES_SET_TAGS: (state, file: Pick<FileRecord, 'idFichero' | 'idActividad' | 'idComentario' | 'tagsObj'>) =>
    change(state, file, { tagsObj: file.tagsObj }),
  FILES_RESIZED: (state, file: { idFichero: Id; size?: number }) => change(state, file, { size: file.size }),
  FILES_ANALYSED: (state, file: { idFichero: Id }) => change(state, file, { estaQuirbeado: true }),
  // Takes the ids out of every list and out of the clipboard. The records stay in `byId`, where no
  // list points to them any longer.
  FILES_DELETE_FILE: (state, { ids }: { ids: readonly Id[] }) => ({
    lists: Object.fromEntries(
      Object.entries(state.lists).map(([key, listed]) => [
        key,
        listed.filter((id) => !ids.some((gone) => sameId(gone, id))),
      ]),
    ),
    ficherosCopiados: withoutCopies(state, ids),
  }),
} satisfies Cases<typeof initial>;

export const filesSlice = defineSlice(initial, 'FILES_RESET', {
  ...fileChanges,
  // A first page replaces the ids of its list, and a later one is added behind them. The Set keeps
  // the first place of a repeated id: [1, 2] followed by a page with 2 and 3 gives [1, 2, 3].
  // Records are overwritten either way, so the newest answer wins.
  GET_FILES_SUCCESS: ({ byId, lists }, page: { key: string; files: FileRecord[]; isFirst: boolean }) => ({
    byId: { ...byId, ...Object.fromEntries(page.files.map((file) => [file.idFichero, file])) },
    lists: {
      ...lists,
      [page.key]: [
        ...new Set([...((!page.isFirst && lists[page.key]) || []), ...page.files.map((file) => file.idFichero)]),
      ],
    },
  }),

  FILES_COPY_TO_CLIPBOARD: ({ ficherosCopiados }, file: CopiedFileRecord) => ({
    ficherosCopiados: { ...ficherosCopiados, [file.idFichero]: file },
  }),
  FILES_REMOVE_FROM_CLIPBOARD: (state, { idFichero }: { idFichero: Id }) => ({
    ficherosCopiados: withoutCopies(state, [idFichero]),
  }),

  // A new upload starts with no stage, or it would show the last one of the upload before it.
  FILES_UPLOAD_SET_ID_CALL: (_, { callId }: { callId: number }) => ({ callId, type: null }),
  FILES_UPLOAD_VIRUS_SCAN_SUCCESS: reaches('virusscan'),
  FILES_UPLOAD_FILE_UPLOADED_SUCCESS: reaches('uploaded'),
  FILES_UPLOAD_PREVIEW_SUCCESS: reaches('preview'),
  FILES_UPLOAD_ENCRYPT_SUCCESS: reaches('encrypt'),
});

export const FILE_CHANGES = typesOf(fileChanges);
