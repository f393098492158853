/*
 * Keeps the held calendar events in step with what the socket announces under 'Calendario'. The
 * messages carry ids and a flag but not the event itself, so added and updated events are fetched
 * again. A finished report is noted in the same store.
 */
import type { Flag } from '@/core/records';
import type { RootState } from '@/core/store/store';
import { type Id, sameId } from '@/core/utils/sameId';
import { defineHandler } from '@/service/socket/defineHandler';
import type { SocketMessage } from '@/service/socket/records';
import { refreshEvent, reloadEvents } from './actions/events';
import { calendarsSlice } from './calendarsSlice';

const { actions } = calendarsSlice;

type Change = SocketMessage<{ idCalendario?: Id; idEvento: Id; recurrente?: Flag }>;

/** A series may be announced by its own id, which the ids of its occurrences contain. */
const isHeld = ({ data }: Change, { calendars }: RootState) =>
  calendars.mappedEvents?.some(({ idEvento }) =>
    data.recurrente ? idEvento.includes(String(data.idEvento)) : sameId(idEvento, data.idEvento),
  );

export const manageCalendarMessages = defineHandler('Calendario', {
  addEvent: ({ data }: Change, { calendars }, dispatch) => {
    // Until events have been loaded there is no list to add to.
    if (calendars.mappedEvents) dispatch(refreshEvent({ idEvento: data.idEvento, isRecurrent: !!data.recurrente }));
  },
  updateEvent: (message: Change, state, dispatch) => {
    const { idEvento, recurrente } = message.data;
    if (isHeld(message, state)) dispatch(refreshEvent({ idEvento, isRecurrent: !!recurrente }));
  },
  deleteEvent: (message: Change, state, dispatch) => {
    const { idEvento, recurrente } = message.data;
    // A single event can be dropped by its id alone. The occurrences of a series have ids of their
    // own, so the events are loaded again, and only if one of the series is held.
    if (!recurrente) dispatch(actions.CALENDARS_DELETE_EVENT_SUCCESS({ idEvento }));
    else if (isHeld(message, state)) dispatch(reloadEvents());
  },
  informeOK: ({ data }: SocketMessage<{ idPeticionInforme: Id; nextCall: string }>, _, dispatch) => {
    const idPeticionInforme = String(data.idPeticionInforme);
    dispatch(actions.CALENDAR_REPORT({ idPeticionInforme, nextCall: data.nextCall, createdAt: Date.now() }));
  },
});
