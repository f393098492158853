/*
 * Supplies the walk with parameters for the people screens, asked of the sandbox when a stop is
 * about to open. An empty row opens its screen without parameters, and the team rows share one
 * loader.
 */
import type { PersonRecord } from '@/core/records';
import type { ChartData, TeamRecord } from '@/features/people/records';
import { accounts } from '../../../sandbox/directory/accounts';
import type { Rows, Scene } from '../row';

async function firstTeam({ ask }: Scene) {
  const [team] = await ask<[TeamRecord]>('equipos_getEquiposDePersona');
  return { team };
}

export const people = {
  personalStatus: {},
  skills: {},
  organization: {},
  organizationChart: {
    params: async ({ ask }) => ({ dataOrganigrama: await ask<ChartData>('organigramas_getOrganigramaDePersona') }),
  },
  userInfo: {
    // The record asked for is the regular account's, while the caller is the manager unless the
    // walk names someone else.
    params: async ({ ask }) => ({
      currentUser: await ask<PersonRecord>('personas_getDatosPersonaDeIdPersona', {
        idOtraPersona: accounts.regular.idPersona,
      }),
    }),
  },
  team: { params: firstTeam },
  deleteTeam: { params: firstTeam },
  newTeam: [{}, { variant: 'edit', params: firstTeam }],
} satisfies Rows;
