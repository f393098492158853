/*
 * Keeps notebooks and pages in two maps keyed by the records' own ids, so that a record stored
 * again replaces its earlier copy. The handlers return just the map they change, as a new object.
 */
import { defineSlice } from '@/core/store/defineSlice';
import type { Id } from '@/core/utils/sameId';
import type { NotebookPageRecord, NotebookRecord } from './records';

export interface NotebooksState {
  notebooks: Record<string, NotebookRecord>;
  pages: Record<string, NotebookPageRecord>;
}

const initial: NotebooksState = { notebooks: {}, pages: {} };

const storePage = (state: NotebooksState, { page }: { page: NotebookPageRecord }) => ({
  pages: { ...state.pages, [page.idPagina]: page },
});

export const notebooksSlice = defineSlice(initial, 'NOTEBOOKS_RESET', {
  NOTEBOOKS_GET_NOTEBOOK_SUCCESS: (state, { notebook }: { notebook: NotebookRecord }) => ({
    notebooks: { ...state.notebooks, [notebook.idLibreta]: notebook },
  }),
  NOTEBOOKS_DELETE_SUCCESS: (state, { idNotebook }: { idNotebook: Id }) => {
    // The removed entry lands in `_`, and an id that isn't stored leaves the rest as it was.
    const { [idNotebook]: _, ...notebooks } = state.notebooks;
    return { notebooks };
  },
  NOTEBOOKS_ADD_NOTEBOOK_PAGE_SUCCESS: storePage,
  NOTEBOOKS_GET_NOTEBOOK_PAGE_SUCCESS: storePage,
});
