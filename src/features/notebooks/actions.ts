import type { Id } from '@/core/utils/sameId';
import { getRecentContent } from '@/features/recent/actions';
import { callServer, saveOnServer } from '@/service/callServer';
import { found, holds, newSince } from '@/service/found';
import { getColorName } from './NotebookUtils';
import { notebooksSlice } from './notebooksSlice';
import type { NotebookPageRecord, NotebookRecord, NoteMessageRecord } from './records';

const { actions } = notebooksSlice;

export function addNotebookPageInDefaultNotebook(note: NoteMessageRecord) {
  const written = { titulo: note.titulo ?? '', texto: note.texto ?? '', color: note.color || getColorName() };
  return saveOnServer(
    'libretas_addPaginaALibretaPorDefecto',
    { ...written, marcarReciente: true },
    {
      pick: (page: NotebookPageRecord): NotebookPageRecord => ({ ...written, ...page }),
      store: (page) => actions.NOTEBOOKS_ADD_NOTEBOOK_PAGE_SUCCESS({ page }),
      lookUp: found(getRecentContent(), (items, { before }) => {
        const page = newSince(before.recentContent.recentContentData, items, 'idPagina').find(
          ({ idPagina, titulo, texto }) => idPagina && holds(written, { titulo, texto }),
        );
        return !!page?.idPagina && { ...written, idPagina: page.idPagina };
      }),
    },
  );
}

export const getNotebookPagesByIds = ({ idPagina }: { idPagina: Id }) =>
  callServer(
    'libretas_getPaginasDeIdPagina',
    { idPagina },
    {
      pick: (data: { pagina?: NotebookPageRecord } | null) => data?.pagina ?? undefined,
      store: (page) => page && actions.NOTEBOOKS_GET_NOTEBOOK_PAGE_SUCCESS({ page }),
    },
  );

export const getNotebook = ({ idLibreta }: { idLibreta: Id }) =>
  callServer(
    'libretas_getLibreta',
    { idLibreta },
    {
      pick: (data: { libreta?: NotebookRecord } | null) => data?.libreta ?? undefined,
      store: (notebook) => notebook && actions.NOTEBOOKS_GET_NOTEBOOK_SUCCESS({ notebook }),
    },
  );
