/*
 * Requests that save a note in the default notebook and read pages and notebooks.
 */
import type { Id } from '@/core/utils/sameId';
import { callServer, saveOnServer } from '@/service/callServer';
import { heard } from '@/service/echoes';
import { getColorName } from './NotebookUtils';
import type { NotebookPageRecord, NotebookRecord, NoteMessageRecord } from './records';

export function addNotebookPageInDefaultNotebook(note: NoteMessageRecord) {
  // An empty colour also takes the default name, because of the || operator.
  const written = { titulo: note.titulo ?? '', texto: note.texto ?? '', color: note.color || getColorName() };
  return saveOnServer(
    'libretas_addPaginaALibretaPorDefecto',
    { ...written, marcarReciente: true },
    {
      // What the server returns wins over what was written, and the written fields fill whatever
      // its answer leaves out. The lookUp beside it builds the same page from the written fields
      // and the idPagina alone.
      pick: (page: NotebookPageRecord): NotebookPageRecord => ({ ...written, ...page }),
      lookUp: heard(({ idPagina }: NotebookPageRecord) => ({ ...written, idPagina })),
    },
  );
}

/**
 * The result is undefined when the answer carries no page.
 */
export const getNotebookPagesByIds = ({ idPagina }: { idPagina: Id }) =>
  callServer(
    'libretas_getPaginasDeIdPagina',
    { idPagina },
    { pick: (data?: { pagina?: NotebookPageRecord }) => data?.pagina },
  );

export const getNotebook = ({ idLibreta }: { idLibreta: Id }) =>
  callServer('libretas_getLibreta', { idLibreta }, { pick: (data?: { libreta?: NotebookRecord }) => data?.libreta });
