import { type Id, sameId } from '@/core/utils/sameId';
import { callServer, saveOnServer } from '@/service/callServer';
import { found } from '@/service/found';
import { netsSlice } from '../netsSlice';
import type { NetMembersMatrixRecord, SuggestionRecord } from '../records';
import { inNet, type OfNet } from './nets';

const { actions } = netsSlice;

export const getMembersMatrix = ({ idRed }: OfNet) =>
  callServer<NetMembersMatrixRecord | undefined>(
    'redes_getMatrix',
    { idRed },
    {
      store: (matrix) => actions.NETS_MEMBERS_MATRIX_SUCCESS({ ...matrix, idRed }),
      keepPushed: ['NETS_MEMBERS_MATRIX_SUCCESS'],
    },
  );

export const getSuggestMembersMatrix = ({ idRed }: OfNet) =>
  callServer<NetMembersMatrixRecord<SuggestionRecord> | undefined>(
    'redes_getMatrixSugerir',
    { idRed },
    {
      store: (matrix) => actions.NETS_SUGGEST_MEMBERS_MATRIX_SUCCESS({ ...matrix, idRed }),
      keepPushed: ['NETS_SUGGEST_MEMBERS_MATRIX_SUCCESS'],
    },
  );

/** The place that a person has in a group, or without one anywhere in the net: through that team, or however they came. */
type Seat = { idPersonaEliminada?: Id; idGrupo?: Id; idEquipo?: Id };

export const hasSeat = (members: NetMembersMatrixRecord, { idPersonaEliminada = 0, idGrupo, idEquipo }: Seat) =>
  Object.entries(members.matrix?.personasPorGrupo ?? {}).some(([group, table]) => {
    const seat = (!idGrupo || sameId(group, idGrupo)) && table?.[idPersonaEliminada];
    return !!seat && (idEquipo === undefined || !seat.equipos || idEquipo in seat.equipos);
  });

/** Whether it is done shows among the net's members. */
export const inMembers = (idRed: Id, isDone: (members: NetMembersMatrixRecord) => boolean) => ({
  lookUp: found(getMembersMatrix({ idRed }), (members) => !!members?.matrix && isDone(members)),
});

/** Also how a manager removes somebody else, whose own list then keeps the net. */
export const leaveNet = (
  params: OfNet & { idPersonaEliminada?: Id; idEntornoPersonaEliminada?: number; idEquipo?: Id },
) =>
  saveOnServer('redes_abandonarRed', params, {
    store: (_, { user }) =>
      sameId(params.idPersonaEliminada, user.user?.idPersona)
        ? actions.NETS_LEAVE_NET_SUCCESS({ idNet: params.idRed })
        : undefined,
    lookUp: (attempt) =>
      (sameId(params.idPersonaEliminada, attempt.before.user.idPersona)
        ? inNet(params.idRed, (net) => !net)
        : inMembers(params.idRed, (members) => !hasSeat(members, params))
      ).lookUp(attempt),
  });

type RoleChange = OfNet & { idsPersonasModificadas?: Id };

const inRole = (
  { idRed, idsPersonasModificadas = 0 }: RoleChange,
  role: 'supervisores' | 'supervisoresCiegos' | 'vips',
  held: boolean,
) => inMembers(idRed, (members) => !!members.matrix?.[role]?.[idsPersonasModificadas] === held);

export const toggleSupervisorNet = ({ doSupervisor, ...params }: RoleChange & { doSupervisor: boolean }) =>
  saveOnServer(
    doSupervisor ? 'redes_hacerSupervisor' : 'redes_hacerNoSupervisor',
    params,
    inRole(params, 'supervisores', doSupervisor),
  );

export const toggleSupervisorNoReadNet = ({ doSupervisor, ...params }: RoleChange & { doSupervisor: boolean }) =>
  saveOnServer(
    doSupervisor ? 'redes_hacerSupervisorCiego' : 'redes_hacerNoSupervisorCiego',
    params,
    inRole(params, 'supervisoresCiegos', doSupervisor),
  );

export const toggleVIPNet = ({ doVIP, ...params }: RoleChange & { doVIP: boolean }) =>
  saveOnServer(doVIP ? 'redes_hacerVIP' : 'redes_hacerNoVIP', params, inRole(params, 'vips', doVIP));
