import type { Id } from '@/core/utils/sameId';
import { getRecentContent } from '@/features/recent/actions';
import { callServer, saveOnServer } from '@/service/callServer';
import { found, holds, newSince } from '@/service/found';
import { getColorName } from './NotebookUtils';
import type { NotebookPageRecord, NotebookRecord, NoteMessageRecord } from './records';

export function addNotebookPageInDefaultNotebook(note: NoteMessageRecord) {
  const written = { titulo: note.titulo ?? '', texto: note.texto ?? '', color: note.color || getColorName() };
  return saveOnServer(
    'libretas_addPaginaALibretaPorDefecto',
    { ...written, marcarReciente: true },
    {
      pick: (page: NotebookPageRecord): NotebookPageRecord => ({ ...written, ...page }),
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
    { pick: (data?: { pagina?: NotebookPageRecord }) => data?.pagina },
  );

export const getNotebook = ({ idLibreta }: { idLibreta: Id }) =>
  callServer('libretas_getLibreta', { idLibreta }, { pick: (data?: { libreta?: NotebookRecord }) => data?.libreta });
