/*
 * Opens the net routes, nearly all with a net read from the server on opening. `netOf` makes the
 * params function for one demo net, and `variants` turns a list of names into rows, for this file
 * and others. The membership screens also need people and teams, which `lake` takes from the net's
 * matrix.
 */
import type { NetMembersMatrixRecord, NetRecord } from '@/features/nets/records';
import type { Member, MemberTeam } from '@/features/nets/routes';
import { demoGroups, demoNets } from '../../../sandbox/features/nets/demoNets';
import type { Rows, Scene } from '../row';

type Name = keyof typeof demoNets;

export const netOf =
  (name: Name) =>
  async ({ ask }: Scene) => ({
    net: (await ask<[NetRecord]>('redes_getRedesDeIdsRedes', { idsRedes: demoNets[name] }))[0],
  });

/**
 * `variants('mail')` gives one row with variant `mail` and the params of `netOf('mail')`, so a
 * net's name also tells its row apart.
 */
export const variants = (...names: Name[]) => names.map((name) => ({ variant: name, params: netOf(name) }));

/**
 * Keys into the matrix's dictionaries: 6 and 15 among the people, 1 among the teams.
 */
const [MEMBER, SUGGESTED, TEAM] = [6, 15, 1];

async function lake(scene: Scene) {
  const { net } = await netOf('lake')(scene);
  // Asked as the manager whoever walks, so `regular` gets the same matrix in the suggestion row;
  // the net above is still read as the walker.
  const { diccionario } = await scene.sandbox.callAs<NetMembersMatrixRecord>('manager', 'redes_getMatrix', {
    idRed: net.idRed,
  });
  return {
    net,
    member: diccionario?.personas?.[MEMBER] as Member,
    team: diccionario?.equipos?.[TEAM] as MemberTeam,
    suggested: diccionario?.personas?.[SUGGESTED] as Member,
  };
}

export const nets = {
  nets: [{}, { variant: 'files', params: () => ({ fileExplorer: true }) }],
  timelineNet: [{ params: netOf('lake'), endsAt: 'timeline' }, ...variants('encrypted')],
  emailClient: { params: netOf('mail') },
  newNet: {},
  infoNet: [{ params: netOf('lake') }, ...variants('mail', 'documentation', 'register', 'complaints', 'runningPoll')],
  groupsNet: { params: netOf('lake') },
  newNetGroup: [
    { params: netOf('lake') },
    {
      variant: 'support',
      async params(scene) {
        const { net } = await netOf('lake')(scene);
        // With no such group `group` is undefined, and the route is opened as in the plain row.
        return { net, group: net.grupos?.find(({ idGrupo }) => idGrupo === demoGroups.lakeSupport.idGrupo) };
      },
    },
  ],
  infoMembersNet: { params: netOf('lake') },
  transferNet: { params: netOf('lake') },
  inviteMembersNet: (['users', 'teams', 'supervisors'] as const).map((tab) => ({
    variant: tab === 'users' ? undefined : tab,
    // The first tab has no variant, so `users` is the route's plain row.
    params: async (scene) => ({ ...(await netOf('lake')(scene)), sidebarOptionSelected: tab }),
  })),
  inviteMembersNetInGroups: (['user', 'team', 'identity', 'supervisors', 'suggestions'] as const).map((mode) => ({
    variant: mode === 'user' ? undefined : mode,
    async params(scene) {
      const { net, member, team, suggested } = await lake(scene);
      // A team comes from another dictionary than people do, so it cannot share the line below.
      if (mode === 'team') return { net, typeElement: mode, member: team };
      return { net, typeElement: mode, member: mode === 'suggestions' ? suggested : member };
    },
  })),
  suggestMembersNet: { as: 'regular', params: netOf('lake') },
  suggestMembersNetInGroups: {
    as: 'regular',
    params: (scene) => lake(scene).then(({ net, suggested }) => ({ net, member: suggested })),
  },
} satisfies Rows;
