/*
 * Keeps the state of file downloads by file id: an entry with the progress and outcome of each,
 * the ids still running, and whether the floating icon shows. A download enters both collections
 * at its start, has its entry replaced as it advances, and on finishing leaves only the list of
 * running ids, so its error or path can still be shown. Handlers return just the fields that they
 * change.
 */
import { defineSlice } from '@/core/store/defineSlice';
import { type Id, sameId } from '@/core/utils/sameId';
import type { FileRecord } from './records';

export interface DownloadEntryRecord {
  file: FileRecord;
  /** From 0 to 1, in hundredths. */
  progress: number;
  /** What is shown for a failed or cancelled download. */
  error?: string;
  /** Where the file lies, once it is whole. */
  pathToShow?: string;
}

export interface DownloadManagerState {
  downloadFiles: Record<string, DownloadEntryRecord>;
  downloadingFiles: Id[];
  /** Whether the floating icon shows. */
  showIcon: boolean;
}

const initial: DownloadManagerState = { downloadFiles: {}, downloadingFiles: [], showIcon: false };

const withEntry = ({ downloadFiles }: DownloadManagerState, entry: DownloadEntryRecord) => ({
  downloadFiles: { ...downloadFiles, [entry.file.idFichero]: entry },
});

const others = ({ downloadingFiles }: DownloadManagerState, { idFichero }: FileRecord) =>
  downloadingFiles.filter((id) => !sameId(id, idFichero));

export const downloadManagerSlice = defineSlice(initial, 'DOWNLOAD_MANAGER_RESET', {
  // The id is taken out before it is appended, so starting file 7 again while [7, 9] run gives [9,
  // 7], not two entries. The fresh record also drops an earlier error or path.
  DOWNLOAD_MANAGER_INIT_DOWNLOAD: (state, { file }: { file: FileRecord }) => ({
    ...withEntry(state, { file, progress: 0 }),
    downloadingFiles: [...others(state, file), file.idFichero],
  }),
  DOWNLOAD_MANAGER_ADD_PROGRESS: withEntry,
  DOWNLOAD_MANAGER_FINISH_DOWNLOAD: (state, entry: DownloadEntryRecord) => ({
    ...withEntry(state, entry),
    downloadingFiles: others(state, entry.file),
  }),
  // Only the entry goes; `downloadingFiles` is left as it is.
  DOWNLOAD_MANAGER_DELETE_PROGRESS: ({ downloadFiles }, { idFichero }: { idFichero: Id }) => ({
    downloadFiles: Object.fromEntries(Object.entries(downloadFiles).filter(([id]) => !sameId(id, idFichero))),
  }),
  DOWNLOAD_MANAGER_SHOW_ICON: (_, { show }: { show: boolean }) => ({ showIcon: show }),
});
