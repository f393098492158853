/*
 * Keeps a few demo meetings with their invitations, and the walkie-talkies and calls of chats.
 * Answering an invitation changes the meeting's guests, settles the invitee's notice in the ledger
 * and, on acceptance, tells the host. Rooms and calls are two maps by chat id: requests and
 * startCall write them, and the socket events read them to tell a session how many are connected.
 * Whoever asks about a chat must be a member of it.
 */
import { DAY, formatTime, HOUR } from '../core/clock';
import { type Call, type Feature, method } from '../core/feature';
import { fixed, flag, int, optional, text } from '../core/params';
import { pusher } from '../core/push';
import { demand, refuse } from '../core/refusal';
import { defineState, type World } from '../core/world';
import { membersOf, roleIn } from '../directory/memberships';
import { markRead, notify } from './notifications/ledger';

const INVITED = 37;
const ANSWERED = 38;

/**
 * A guest who declines is removed from the map, so there is no value for "no". The host need not
 * be among the guests.
 */
type Meeting = { idReunion: number; nombre: string; start: number; host: number; guests: Map<number, 'yes' | 'asked'> };

/**
 * No meeting is made for vanished: its invitation is sent all the same, and answering it meets the
 * refusal 'La reunión ya no existe'.
 */
export const demoMeetings = { weekly: 1, invited: 2, review: 3, vanished: 99 };

const meetings = defineState((world): Meeting[] => {
  // Rounding down to whole days gives midnight UTC, so this is 09:00 UTC on the day the world was
  // created, shown as ten o'clock in a zone one hour ahead. Meetings are placed whole days after
  // it.
  const tenOClock = Math.floor(world.createdAt / DAY) * DAY + 9 * HOUR;
  const meeting = (idReunion: number, nombre: string, inDays: number, host: number, answer: 'yes' | 'asked') => ({
    idReunion,
    nombre,
    start: tenOClock + inDays * DAY,
    host,
    guests: new Map([1, 2, 6, 13, 16].map((id) => [id, answer])),
  });
  return [
    meeting(demoMeetings.weekly, 'Coordinación semanal', 1, 11, 'yes'),
    meeting(demoMeetings.invited, 'Presentación al cliente del mercado', 3, 18, 'asked'),
    meeting(demoMeetings.review, 'Revisión de presupuestos', 6, 12, 'yes'),
  ];
});

/**
 * Meetings have no end of their own; each is shown as lasting one hour, in the caller's time zone.
 */
const meetingRecord = ({ me }: Pick<Call, 'me'>, { idReunion, nombre, start }: Meeting) => ({
  idReunion,
  nombre,
  fechaInicio: formatTime(start, me.timeZone),
  fechaFin: formatTime(start + HOUR, me.timeZone),
});

/**
 * Hosted and accepted meetings only. One still waiting for an answer is left out here, but can be
 * had by its id.
 */
export const upcomingMeetings = (call: Pick<Call, 'world' | 'me'>) =>
  meetings(call.world)
    .filter(({ host, guests }) => host === call.me.idPersona || guests.get(call.me.idPersona) === 'yes')
    .map((meeting) => meetingRecord(call, meeting));

/**
 * Builds the handlers for both accepting and declining, which differ in what becomes of the guest
 * and whether the host hears of it.
 */
const answer = (accepts: boolean) =>
  method({ idReunion: int }, ({ world, me }, { idReunion }) => {
    const meeting = meetings(world).find((one) => one.idReunion === idReunion) ?? refuse('La reunión ya no existe');
    // Someone who declined is no longer a guest and fails here on a second answer, so a refusal
    // can't be taken back. Accepting twice passes, and notifies the host twice.
    demand(meeting.guests.has(me.idPersona));
    if (accepts) meeting.guests.set(me.idPersona, 'yes');
    else meeting.guests.delete(me.idPersona);
    const id = String(idReunion);
    // The ledger keeps ids as strings, and other types of notice may bear the same id, so both
    // fields are compared.
    const isInvitation = (entry: { id: string; idTipoNotificaciones: number }) =>
      entry.idTipoNotificaciones === INVITED && entry.id === id;
    markRead(world, me.idPersona, isInvitation, accepts ? 'ACEPTADA' : 'RECHAZADA');
    const notice = { idTipoNotificaciones: ANSWERED, id, idPersonaEmite: me.idPersona, texto: meeting.nombre };
    if (accepts) notify(world, [meeting.host], notice);
  });

/** A chat's walkie-talkie has the chat's id. */
export const walkieTalkies = defineState(() => new Map<number, { numPersonas: number }>());

/**
 * How many are connected, by chat id. A chat without an entry has no call going on.
 */
const calls = defineState(() => new Map<number, number>());

const inChat = (world: World, idChat: number, idPersona: number) => !!roleIn(world, `chat:${idChat}`, idPersona);

const roomRecord = (idRoom: number) => ({ idRoom, tipo: 'walkietalkie', permisos: { puedeUnirse: true } });

/** Calls are made in the companion app; this is what the platform tells the chat's members of one. */
export function startCall(world: World, idChat: number, idPersona: number) {
  // Set before the push, so a client that asks for the number on hearing of the call gets 1 and
  // not 0.
  calls(world).set(idChat, 1);
  const videoChat = { idVideoChat: world.newId(), idPersona };
  const tell = (subtipo: string, data: object) =>
    pusher(world).toPersons(membersOf(world, `chat:${idChat}`), {
      tipo: 'videochat',
      subtipo,
      data: { idChat, ...data },
    });
  tell('iniciar', { videoChat });
  // The caller must keep this function and run it to end the call, or the entry stays. Members are
  // looked up again, so those who joined the chat during the call are told too.
  return function hangUp() {
    calls(world).delete(idChat);
    tell('finalizar', { idVideoChat: videoChat.idVideoChat });
  };
}

export const meetingsAndRooms: Feature = {
  // The persons invited are also guests of the meeting that exists, or they couldn't answer.
  seed(world) {
    const invite = (id: number, texto: string, hoursAgo: number) =>
      notify(world, [1, 2, 6], {
        idTipoNotificaciones: INVITED,
        id: String(id),
        idPersonaEmite: 18,
        texto,
        fecha: world.createdAt - hoursAgo * HOUR,
      });
    invite(demoMeetings.vanished, 'Repaso de la oferta', 70);
    invite(demoMeetings.invited, 'Presentación al cliente del mercado', 5);
  },

  methods: {
    reuniones_getReunionesDePersona: method({ idReunion: optional(int) }, (call, { idReunion }) => {
      if (idReunion === undefined) return { arrayReuniones: upcomingMeetings(call) };
      const { idPersona } = call.me;
      // Pending guests are let through here, unlike in upcomingMeetings, so an invitation can show
      // its meeting. An unknown or foreign id gives an empty list, not a refusal.
      const found = meetings(call.world).filter(
        (meeting) => meeting.idReunion === idReunion && (meeting.host === idPersona || meeting.guests.has(idPersona)),
      );
      return { arrayReuniones: found.map((meeting) => meetingRecord(call, meeting)) };
    }),
    reuniones_aceptarInvitacion: answer(true),
    reuniones_rechazarInvitacion: answer(false),

    audioRooms_listRooms: method({ idRoom: int }, ({ world, me }, { idRoom }) => ({
      rooms: walkieTalkies(world).has(idRoom) && inChat(world, idRoom, me.idPersona) ? [roomRecord(idRoom)] : [],
    })),
    audioRooms_createRoom: method(
      { idChat: int, tipo: text, errorWhenExistsAlready: fixed(0), getRoom: flag },
      ({ world, me }, { idChat, getRoom }) => {
        demand(inChat(world, idChat, me.idPersona));
        // An existing walkie-talkie is left alone, since setting it again would put its count back
        // to 0.
        if (!walkieTalkies(world).has(idChat)) walkieTalkies(world).set(idChat, { numPersonas: 0 });
        return { room: getRoom ? roomRecord(idChat) : undefined };
      },
    ),
  },

  events: {
    'videochat.connectedClients'(world, { session, idPersona }, { idChat }) {
      // Events from outsiders get no answer. The id is made a number for the look-ups but sent
      // back as it came.
      if (!inChat(world, Number(idChat), idPersona)) return;
      const data = { idChat, numClients: calls(world).get(Number(idChat)) ?? 0, timestamp: world.clock.now() };
      pusher(world).toSession(session, { tipo: 'videochat', subtipo: 'connectedClients', data });
    },
    'audioRoom.connectedClients'(world, { session, idPersona }, { idRoom }) {
      if (!inChat(world, Number(idRoom), idPersona)) return;
      // The spread overrides the 0, which remains only for a chat with no walkie-talkie.
      const data = {
        idRoom,
        numPersonas: 0,
        ...walkieTalkies(world).get(Number(idRoom)),
        timestamp: world.clock.now(),
      };
      pusher(world).toSession(session, { tipo: 'audioRooms', subtipo: 'connectedClients', data });
    },
  },
};
