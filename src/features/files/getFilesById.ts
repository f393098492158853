/*
 * Asks the server for file records by id through one endpoint, whether one file or several are
 * wanted. Both forms share the same request and differ only in how they pick their result from the
 * list that comes back.
 */
import { callServer, type ServerAction } from '@/service/callServer';
import type { FileRecord } from './records';

type Id = FileRecord['idFichero'];
/** The pass that a decoded link brings along for its target. */
type Pass = { kittyPride?: string };
type One = { idFichero: Id } & Pass;
type Several = { idsFicheros: readonly Id[] } & Pass;

/**
 * Ids 7 and 9 are sent as "7:-1,9:-1". An answer without `ficheros` counts as an empty list, so a
 * single file then yields undefined, not an error.
 */
function fetchFiles<Result>(ids: readonly Id[], { kittyPride }: Pass, pick: (files: FileRecord[]) => Result) {
  return callServer<Result, { ficheros?: FileRecord[] } | undefined>(
    'ficheros_getFicherosDeIdsFicheros',
    { idsFicheros: ids.map((id) => `${id}:-1`).join(','), ...(kittyPride && { kittyPride }) },
    { pick: (data) => pick(data?.ficheros ?? []) },
  );
}

/** The record of one file, or the records of several. */
export function getFilesById(asked: One): ServerAction<FileRecord | undefined>;
export function getFilesById(asked: Several): ServerAction<FileRecord[]>;
export function getFilesById(asked: One | Several): ServerAction {
  return 'idFichero' in asked
    ? fetchFiles([asked.idFichero], asked, (files): FileRecord | undefined => files[0])
    : fetchFiles(asked.idsFicheros, asked, (files) => files);
}
