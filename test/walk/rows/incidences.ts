/*
 * Opens the incidence routes. Those without `as` are walked by the manager, the others by
 * `regular`, and the ticket and scope they need are read from the server first.
 */
import type { IncidenceRecord, IncidenceScopeRecord } from '@/features/incidences/records';
import { demoScopes, demoTickets } from '../../../sandbox/features/incidences/demoTickets';
import type { Rows, Scene } from '../row';

async function computing({ ask }: Scene) {
  const read = await ask<{ arrayAmbitos: [IncidenceScopeRecord] }>('incidencias_getAmbitos', {
    idAmbito: demoScopes.computing,
  });
  // The method answers a list even for one id, so the scope is its first element.
  return { scope: read.arrayAmbitos[0] };
}

export const incidences = {
  incidencesWrapper: { as: 'regular', endsAt: 'incidences' },
  incidences: { as: 'regular' },
  incidencesSupervisorMode: {},
  incidence: {
    async params({ ask }) {
      const read = await ask<{ arrayTickets: [IncidenceRecord] }>('incidencias_getTickets', {
        idsTickets: demoTickets.crowded,
      });
      // `fromList` is set by hand, as no list is opened under this row.
      return { ticket: read.arrayTickets[0], fromList: true };
    },
  },
  newIncidence: { as: 'regular', params: () => ({ text: 'No funciona el proyector' }) },
  incidencesManageScopes: {},
  newScopeIncidences: { params: computing },
  incidencesManageScopeSections: { params: computing },
  incidencesManageScopeUsers: { params: computing },
} satisfies Rows;
