/*
 * Opens the link and search routes; only `changeLink` asks the server, the others have fixed
 * parameters.
 */
import type { LinkRecord } from '@/features/links/records';
import type { Rows } from '../row';

export const links = {
  manageLinks: {},
  links: {},
  search: [{}, { variant: 'hits', params: () => ({ searchText: 'lago' }) }],
  newLink: { params: () => ({ entity: { idActividad: 2, titulo: 'Muestras de piedra' }, idEntity: 3, idAction: 1 }) },
  changeLink: {
    async params({ ask }) {
      const { enlaces } = await ask<{ enlaces: [LinkRecord] }>('enlaces_getEnlacesCaducablesDeIdPersona', {
        cerrados: 1,
      });
      // The first link listed is used, whichever it is; an empty list would pass undefined.
      return { link: enlaces[0] };
    },
  },
} satisfies Rows;
