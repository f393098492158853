/*
 * Holds the chats of a world and the rules on who is in them and what they may do there.
 * `createChat`, `enter` and `exit` keep two things in step: the chat's own member map and the
 * circle that gives access to its files. `isIn` is the test of membership on which `myChat`,
 * `chatsOf` and `privateChatOf` rest, and it hides a chat that awaits validation. `rightsIn`
 * derives a person's rights afresh at each call, so a change of role takes effect at once.
 */
import type { Call } from '../../core/feature';
import { refuse } from '../../core/refusal';
import { defineState, type World } from '../../core/world';
import { type Circle, join, leave } from '../../directory/memberships';
import { permissionsOf } from '../../directory/permissions';
import type { Person } from '../../directory/person';
import { personById } from '../../directory/persons';

export const ChatType = { saved: 0, private: 1, group: 2, support: 3, broadcast: 4 };
export const MessageType = { text: 1, control: 2, file: 3, audio: 4, video: 5, note: 6, timer: 7, quiz: 8 };

export type Member = {
  /**
   * False once the person has left; the record itself stays in the map.
   */
  activo: boolean;
  supervisor?: boolean;
  muted?: boolean;
  highlighted?: boolean;
  /** How many of the chat's messages the member has read. */
  read: number;
};

export type Message = {
  id: number;
  idPersona: number;
  tipo: number;
  texto: string;
  at: number;
  /**
   * The quoted message itself, shared with the chat's list.
   */
  quoted?: Message;
  idFichero?: number;
  /** The message tells of a virus scan that still runs; the file's own record has the result. */
  unscanned?: boolean;
  /**
   * Names an event instead of a text. Its presence makes the message a control message by default
   * and keeps it off phones.
   */
  control?: string;
  controlData?: Record<string, unknown>;
  /** By person. */
  reactions?: Map<number, string>;
  deletedAt?: number;
  /** Further fields of its record for one reader, such as a quiz's `votacion`. */
  more?: (call: Pick<Call, 'world' | 'origin'>, reader: number) => object;
};

export type Chat = {
  id: number;
  idTipoChat: number;
  nombre: string;
  idCreator: number;
  createdAt: number;
  /**
   * Also holds people who have left, so use `activeIds` or `isIn` rather than the map's size or
   * keys.
   */
  members: Map<number, Member>;
  /** Oldest first. */
  messages: Message[];
  /** Nobody sees it until a manager has accepted it. */
  awaitsValidation?: boolean;
  headerText?: string;
  idReunion?: number;
};

export const allChats = defineState(() => new Map<number, Chat>());

/** The audience of a chat's files. */
export const chatCircle = (id: number): Circle => `chat:${id}`;

export const activeIds = ({ members }: Chat) => [...members].flatMap(([id, { activo }]) => (activo ? [id] : []));

/**
 * Starts a fresh record whose earlier messages count as read. While the chat awaits validation the
 * circle is left alone, so `enter` has to be called again after acceptance.
 */
export function enter(world: World, chat: Chat, idPersona: number) {
  chat.members.set(idPersona, { activo: true, read: chat.messages.length });
  if (!chat.awaitsValidation) join(world, chatCircle(chat.id), idPersona);
}

/**
 * Keeps an inactive record in place of the old one, which drops muting, highlighting and
 * supervision.
 */
export function exit(world: World, chat: Chat, idPersona: number) {
  chat.members.set(idPersona, { activo: false, read: chat.messages.length });
  leave(world, chatCircle(chat.id), idPersona);
}

/** The first of `members` is its creator. */
export function createChat(world: World, members: number[], fields: Pick<Chat, 'idTipoChat'> & Partial<Chat>): Chat {
  // Given fields replace the defaults, and the flag for validation is in place before the members
  // enter, since `enter` reads it. An empty member list would give the creator id 0.
  const chat: Chat = {
    id: fields.id ?? world.newId(),
    nombre: '',
    idCreator: members[0] ?? 0,
    createdAt: world.clock.now(),
    members: new Map(),
    messages: [],
    ...fields,
  };
  for (const idPersona of members) enter(world, chat, idPersona);
  allChats(world).set(chat.id, chat);
  return chat;
}

/**
 * False for everybody while the chat awaits validation, even though its members are already
 * active.
 */
export const isIn = (chat: Chat, idPersona: number) => !chat.awaitsValidation && !!chat.members.get(idPersona)?.activo;

export const chatById = (world: World, id: number) =>
  allChats(world).get(id) ?? refuse('No existe la conversación', { http: 404 });

/**
 * An unknown chat gives 404, one the caller isn't in gives 403.
 */
export function myChat({ world, me }: Call, id: number) {
  const chat = chatById(world, id);
  return isIn(chat, me.idPersona) ? chat : refuse('No pertenece a la conversación', { http: 403 });
}

/** A person's chats. The one of saved messages is made at the first look. */
export function chatsOf(world: World, idPersona: number): Chat[] {
  const mine = [...allChats(world).values()].filter((chat) => isIn(chat, idPersona));
  if (mine.some(({ idTipoChat }) => idTipoChat === ChatType.saved)) return mine;
  // Reading can thus write: the first call adds a chat to the world, and later calls find it among
  // `mine`.
  return [createChat(world, [idPersona], { idTipoChat: ChatType.saved }), ...mine];
}

/**
 * The order of the two people doesn't matter. A chat that one of them has left isn't found.
 */
export const privateChatOf = (world: World, one: number, other: number) =>
  [...allChats(world).values()].find(
    (chat) => chat.idTipoChat === ChatType.private && isIn(chat, one) && isIn(chat, other),
  );

/**
 * A chat has no environment of its own; it takes that of its creator.
 */
export const environmentOf = (world: World, chat: Chat) => personById(world, chat.idCreator).idEntorno;

export function rightsIn(chat: Chat, person: Person) {
  const rights = permissionsOf(person);
  const created = chat.idCreator === person.idPersona;
  // A supervisor leads like the creator, but deleting the chat stays with the creator.
  const leads = created || !!chat.members.get(person.idPersona)?.supervisor;
  const isGroup = chat.idTipoChat === ChatType.group;
  const isBroadcast = chat.idTipoChat === ChatType.broadcast;
  const isTalk = isGroup || chat.idTipoChat === ChatType.private;
  // The creator of a group can delete it but not leave it, while either person may leave a private
  // chat. In a broadcast chat ordinary members can neither write, see the other members nor leave.
  return {
    puedeEscribir: !person.soloLectura && (!isBroadcast || leads),
    puedeVideoLlamada: isTalk && rights.tieneVideoChat,
    puedeWalkieTalkie: isTalk && rights.puedeWalkieTalkieChat,
    puedeCrearVotaciones: isGroup && !!person.permisos.puedeCrearVotaciones,
    puedeVerIntegrantes: isGroup || (isBroadcast && leads),
    puedeEditarIntegrantes: (isGroup || isBroadcast) && leads,
    puedeVerFicheros: true,
    puedeAbandonar: isTalk && !(isGroup && created),
    puedeEliminar: (isGroup || isBroadcast) && created,
    puedeReunion: isGroup && rights.puedeCrearReuniones,
  };
}
