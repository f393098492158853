/*
 * Wraps the server calls and socket messages for meetings and audio rooms as actions to dispatch.
 * The two meeting reads put their answer into `meetingsSlice`, while the room calls only hand the
 * picked room back to the caller. The two head-count requests go out over the socket, and the
 * counts arrive as `connectedClients` messages that socket.ts passes to the store.
 */
import type { Id } from '@/core/utils/sameId';
import { callServer, type LookUp, saveOnServer } from '@/service/callServer';
import { emitMessage } from '@/service/socket/socketSession';
import { meetingsSlice } from './meetingsSlice';
import type { AudioRoomRecord, MeetingRecord } from './records';

type Meetings = { arrayReuniones?: MeetingRecord[] };

export const getMeetingsFromPerson = () =>
  callServer(
    'reuniones_getReunionesDePersona',
    {},
    {
      // An answer without a list becomes an empty one, so `ids` stops being null and the page says
      // that there are no meetings.
      pick: (data?: Meetings) => ({ meetings: data?.arrayReuniones ?? [] }),
      store: meetingsSlice.actions.MEETINGS_GET_MEETINGS_SUCCESS,
    },
  );

export const getMeetingFromId = ({ idReunion }: { idReunion: Id }) =>
  callServer(
    'reuniones_getReunionesDePersona',
    { idReunion },
    {
      pick: (data?: Meetings) => data?.arrayReuniones?.[0],
      // An empty list leaves `meeting` undefined, and then there is no action to store.
      store: (meeting) => meeting && meetingsSlice.actions.MEETINGS_GET_MEETING_SUCCESS({ meeting }),
    },
  );

export const acceptMeeting = ({ id }: { id: Id }, lookUp?: LookUp<null>) =>
  saveOnServer('reuniones_aceptarInvitacion', { idReunion: id }, { repeatable: 'unlessFound', lookUp });

export const rejectMeeting = ({ id }: { id: Id }, lookUp?: LookUp<null>) =>
  saveOnServer('reuniones_rechazarInvitacion', { idReunion: id }, { repeatable: true, lookUp });

export const getAudioRoom = ({ idRoom }: { idRoom: Id }) =>
  callServer(
    'audioRooms_listRooms',
    { idRoom },
    {
      // The rooms may come as a bare array or under `rooms`; the first one counts, undefined if
      // there is none.
      pick: (data?: AudioRoomRecord[] | { rooms?: AudioRoomRecord[] }) =>
        (Array.isArray(data) ? data : data?.rooms)?.[0],
    },
  );

/** The chat's walkie-talkie: a new one, or the one that it has already. */
export const createAudioRoom = ({ idChat }: { idChat: Id }) =>
  saveOnServer(
    'audioRooms_createRoom',
    { idChat, tipo: 'walkietalkie', errorWhenExistsAlready: 0, getRoom: true },
    { pick: (data?: { room?: AudioRoomRecord }) => data?.room, repeatable: true },
  );

export const getConnectedAudioRoomClients = ({ idRoom, idChat }: { idRoom: Id; idChat?: Id }) =>
  emitMessage({ message: 'audioRoom.connectedClients', data: { idRoom, dontListMyself: false, idChat } });

export const getNumConnectedClients = ({ idChat }: { idChat: Id }) =>
  emitMessage({ message: 'videochat.connectedClients', data: { idChat } });
