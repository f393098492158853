/*
 * Turns the incidence messages of the socket into changes of the store. Votes and novelties are
 * applied from the message itself, while comments, ticket updates and supervisor changes make the
 * ticket or the scope be read again.
 */
import { onSessionEnd } from '@/core/sessionScope';
import { type Id, sameId } from '@/core/utils/sameId';
import { defineHandler, type SocketHandler } from '@/service/socket/defineHandler';
import { getScopeById } from './actions/scopes';
import { rereadIncidence } from './actions/tickets';
import { incidencesSlice } from './incidencesSlice';

const { actions } = incidencesSlice;

const vote =
  (addVote: boolean): SocketHandler<{ idTicket: Id; idPersona: Id; numVotos: number }> =>
  ({ data }, { user }, dispatch) => {
    const isMine = sameId(data.idPersona, user.user?.idPersona);
    dispatch(actions.INCIDENCES_ADD_REMOVE_VOTE_INCIDENCE_SOCKET({ ...data, addVote, isMine }));
  };

const reread: SocketHandler<{ idTicket: Id }> = ({ data }, _, dispatch) =>
  void dispatch(rereadIncidence(data.idTicket));

/** One change of several supervisors is announced once for each of them. */
const seenTransactions = new Set<string>();
onSessionEnd(() => seenTransactions.clear());

const changeSupervisores: SocketHandler<{ idAmbito: Id; transactionID?: string }> = ({ data }, state, dispatch) => {
  // A message without transactionID never counts as seen, because the empty text is not added
  // below. With one, three announcements under the same ID cause a single reading.
  if (seenTransactions.has(data.transactionID ?? '')) return;
  if (data.transactionID) seenTransactions.add(data.transactionID);
  // There is nothing to refresh as long as no scopes are loaded.
  if (state.incidences.scopes) void dispatch(getScopeById(data));
};

export const manageIncidencesMessages = defineHandler('Incidencias', {
  masUno: vote(true),
  menosUno: vote(false),
  comentarioNuevo: reread,
  updateTicket: reread,
  tieneNovedades: ({ data }, _, dispatch) => dispatch(actions.INCIDENCES_UPDATE_NOVELTY_INCIDENCE_SOCKET(data)),
  addTicket: (_, __, dispatch) => dispatch(actions.INCIDENCES_NEW_INCIDENCE()),
  changeSupervisores,
});
