import type { Id } from '@/core/utils/sameId';
import { callServer, saveOnServer } from '@/service/callServer';
import { filesSlice } from '../filesSlice';

type OfFile = { idFichero: Id };

export const existsFile = ({ idFichero }: OfFile) =>
  callServer('ficheros_existsFile', { idFichero, getPreview: 0, download: 0 }, { type: 'files' });

export const getNumPagesFile = ({ idFichero }: OfFile) =>
  callServer(
    'ficheros_getFile',
    { idFichero, getNumPaginas: 1 },
    {
      type: 'files',
      pick: (data?: { numPaginas?: Id } | null) => Number(data?.numPaginas) || 0,
    },
  );

export function deleteFile(asked: OfFile | { idsFicheros: readonly Id[] }) {
  const ids = 'idFichero' in asked ? [asked.idFichero] : asked.idsFicheros;
  return saveOnServer(
    'ficheros_delFicheros',
    { idsFicheros: ids.join(',') },
    { store: () => filesSlice.actions.FILES_DELETE_FILE({ ids }) },
  );
}
