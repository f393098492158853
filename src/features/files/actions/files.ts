/*
 * Asks the server about stored files and deletes them, keeping the files in the store in step.
 * Both ways of losing a file, deleting it here or finding it gone, end in the same
 * FILES_DELETE_FILE action.
 */
import { isInvalidTokenError } from '@/core/utils/isInvalidTokenError';
import type { Id } from '@/core/utils/sameId';
import { callServer, type ServerAction, saveOnServer } from '@/service/callServer';
import { found } from '@/service/found';
import { filesSlice } from '../filesSlice';
import { getFilesById } from '../getFilesById';

type OfFile = { idFichero: Id };

export const existsFile = ({ idFichero }: OfFile) =>
  callServer('ficheros_existsFile', { idFichero, getPreview: 0, download: 0 }, { type: 'files' });

export const getNumPagesFile = ({ idFichero }: OfFile) =>
  callServer(
    'ficheros_getFile',
    { idFichero, getNumPaginas: 1 },
    {
      type: 'files',
      // A missing answer or a count that is not a number becomes 0, so callers never meet NaN.
      pick: (data?: { numPaginas?: Id }) => Number(data?.numPaginas) || 0,
    },
  );

export function deleteFile(asked: OfFile | { idsFicheros: readonly Id[] }) {
  // One id or many become a list, sent as "7,8" for two files.
  const ids = 'idFichero' in asked ? [asked.idFichero] : asked.idsFicheros;
  return saveOnServer(
    'ficheros_delFicheros',
    { idsFicheros: ids.join(',') },
    {
      // The look-up reads the same ids back and counts the deletion as done only if none is found:
      // were 8 still there after deleting 7 and 8, it would not hold.
      store: () => filesSlice.actions.FILES_DELETE_FILE({ ids }),
      repeatable: true,
      lookUp: found(getFilesById({ idsFicheros: ids }), (files) => files.length === 0),
    },
  );
}

/** For a file that somebody else may have deleted, which is not pushed. */
export const forgetIfGone =
  ({ idFichero }: OfFile): ServerAction<true | undefined> =>
  async (dispatch) => {
    const seen = await dispatch(existsFile({ idFichero }));
    if (seen.ok) return { ok: true, data: undefined };
    // Only a refusal for a reason other than the token is taken to mean that the file is gone. Any
    // other failure says nothing about the file, so it is handed back and the store stays
    // untouched.
    if (seen.failure.kind !== 'refused' || isInvalidTokenError(seen.failure)) return seen;
    dispatch(filesSlice.actions.FILES_DELETE_FILE({ ids: [idFichero] }));
    // The data tells the caller which case it was: true when the file was forgotten, undefined
    // when it still exists.
    return { ok: true, data: true };
  };
