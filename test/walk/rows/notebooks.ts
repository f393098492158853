/*
 * Opens the notebook page route empty, and with page 102 read from the server.
 */
import type { NotebookPageRecord } from '@/features/notebooks/records';
import type { Rows } from '../row';

export const notebooks = {
  newNotebookPage: [
    {},
    {
      variant: 'saved',
      params: async ({ ask }) => ({
        notebookPage: (await ask<{ pagina: NotebookPageRecord }>('libretas_getPaginasDeIdPagina', { idPagina: 102 }))
          .pagina,
      }),
    },
  ],
} satisfies Rows;
