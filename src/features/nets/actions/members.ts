/*
 * Reads the two matrices of a net, members and suggestions, into the nets slice, and builds the
 * writes by which people leave or change roles. The role writes store nothing themselves, so the
 * matrix has to be read again afterwards, as `changeMembers` does with its `reread`.
 */
import { type Id, sameId } from '@/core/utils/sameId';
import { callServer, saveOnServer } from '@/service/callServer';
import { netsSlice } from '../netsSlice';
import type { NetMembersMatrixRecord, SuggestionRecord } from '../records';
import type { OfNet } from './nets';
import { foundNoNet } from './netWrites';

const { actions } = netsSlice;

export const getMembersMatrix = ({ idRed }: OfNet) =>
  callServer<NetMembersMatrixRecord | undefined>(
    'redes_getMatrix',
    { idRed },
    {
      // `idRed` comes last so that the id asked for wins over one in the answer. Spreading an
      // undefined answer adds nothing, and the action then carries the id alone.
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

/** Also how a manager removes somebody else, whose own list then keeps the net. */
export const leaveNet = (
  params: OfNet & { idPersonaEliminada?: Id; idEntornoPersonaEliminada?: number; idEquipo?: Id },
) =>
  saveOnServer('redes_abandonarRed', params, {
    // The net is dropped from the store only when the person removed is the signed-in user. If
    // user 12 removes person 15, no action results.
    store: (_, { user }) =>
      sameId(params.idPersonaEliminada, user.user?.idPersona)
        ? actions.NETS_LEAVE_NET_SUCCESS({ idNet: params.idRed })
        : undefined,
    repeatable: true,
    // Who has left is refused.
    lookUp: foundNoNet(params),
  });

type RoleChange = OfNet & { idsPersonasModificadas?: Id };

/**
 * `doSupervisor` only chooses the method and is kept out of what is sent. Each method sets a state
 * instead of flipping it, so a repeat ends the same; the two role changes below work alike.
 */
export const toggleSupervisorNet = ({ doSupervisor, ...params }: RoleChange & { doSupervisor: boolean }) =>
  saveOnServer(doSupervisor ? 'redes_hacerSupervisor' : 'redes_hacerNoSupervisor', params, { repeatable: true });

export const toggleSupervisorNoReadNet = ({ doSupervisor, ...params }: RoleChange & { doSupervisor: boolean }) =>
  saveOnServer(doSupervisor ? 'redes_hacerSupervisorCiego' : 'redes_hacerNoSupervisorCiego', params, {
    repeatable: true,
  });

export const toggleVIPNet = ({ doVIP, ...params }: RoleChange & { doVIP: boolean }) =>
  saveOnServer(doVIP ? 'redes_hacerVIP' : 'redes_hacerNoVIP', params, { repeatable: true });
