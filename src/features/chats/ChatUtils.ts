/*
 * Answers questions about chats and messages without changing them: finding, sorting, titles,
 * search, unread counts and permissions. Lookups and search titles are cached in weak maps keyed
 * by the list or the chat object, so the caches rely on changed data arriving as new objects. The
 * search goes by the title that the person sees, which for a private chat is the other member's
 * name.
 */
import type { PersonRecord } from '@/core/records';
import { type Id, sameId } from '@/core/utils/sameId';
import { sanitizeTextToSearch } from '@/core/utils/text/letters';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { chatType, messageType } from './codes';
import type { ChatMember, ChatMessageRecord, ChatPermissions, ChatRecord } from './records';

type Me = PersonRecord | null | undefined;
type Chats = readonly ChatRecord[] | null | undefined;

/**
 * The key is the array itself: a list changed in place would keep its old index, while a replaced
 * list can be collected together with its own.
 */
const indexes = new WeakMap<readonly ChatRecord[], Map<string, ChatRecord>>();

/** Every row of the list asks for its chat at every change of the store, so a list is indexed once. */
export function findChat(chats: Chats, idChat: Id | null | undefined): ChatRecord | undefined {
  if (!chats) return undefined;
  // Ids are compared as text, so 5 and '5' find the same chat. If an id came twice, the later chat
  // would win.
  const index = indexes.get(chats) ?? new Map(chats.map((chat) => [String(chat.idChat), chat]));
  indexes.set(chats, index);
  return index.get(String(idChat));
}

const changedAt = (chat: ChatRecord) => chat.ultimaModificacionMS ?? 0;
/**
 * Chats without unread messages all give 0, so they tie here and `newestFirst` decides between
 * them.
 */
const unreadAt = (chat: ChatRecord) => (chat.numMensajesNoLeidos ? changedAt(chat) : 0);

export const newestFirst = (a: ChatRecord, b: ChatRecord) => changedAt(b) - changedAt(a);

/** The first chat stays first; then the highlighted, those with unread messages, and the rest. */
export function sortChats(chats: Chats): ChatRecord[] {
  // Destructuring makes a new array, so the sort leaves the given list as it was.
  const [first, ...others] = chats ?? [];
  // Each comparison counts only when the ones before it give 0.
  others.sort(
    (a, b) => Number(!!b.destacada) - Number(!!a.destacada) || unreadAt(b) - unreadAt(a) || newestFirst(a, b),
  );
  return first ? [first, ...others] : [];
}

/**
 * Members without a `persona` are passed over. The result is undefined when nobody but the user is
 * in the chat.
 */
export const otherMember = (chat: ChatRecord, user: Me) =>
  chat.integrantes?.find(({ persona }) => persona && !sameId(persona.idPersona, user?.idPersona))?.persona;

export function getChatTitle(chat: ChatRecord, user: Me): string {
  if (chat.idTipoChat === chatType.interchange) return t('MSG_mensajes_guardados');
  // A private chat with no other member takes the user's own name.
  return chat.idTipoChat === chatType.private ? bestUserName(otherMember(chat, user) ?? user) : (chat.nombre ?? '');
}

/**
 * Holds search titles by chat object, so a chat that is replaced in the store gets its title
 * worked out afresh.
 */
const foldedTitles = new WeakMap<ChatRecord, string>();

export function findChatsByText(user: Me, chats: readonly ChatRecord[], text?: string): readonly ChatRecord[] {
  const wanted = sanitizeTextToSearch(text);
  // A search text that folds to nothing gives back the same array, not a copy.
  if (!wanted) return chats;
  return chats.filter((chat) => {
    const title = foldedTitles.get(chat) ?? sanitizeTextToSearch(getChatTitle(chat, user));
    foldedTitles.set(chat, title);
    return title.includes(wanted);
  });
}

/** A list may leave a person's `activo` out, which counts as active. */
export const isActivePerson = (person?: PersonRecord): person is PersonRecord => !!person && !!(person.activo ?? true);

/**
 * Both flags count: the membership must be active, and so must the person.
 */
export const getActiveUsersChat = (chat?: ChatRecord) =>
  chat?.integrantes?.filter(
    (member): member is ChatMember & { persona: PersonRecord } => !!member.activo && isActivePerson(member.persona),
  ) ?? [];

/**
 * The chat's own `entorno` goes before its creator's, and 0 stands for neither.
 */
export const getEntornoChat = (chat?: ChatRecord) =>
  chat?.entorno?.idEntorno ?? chat?.personaCreador?.entorno?.idEntorno ?? 0;

/**
 * Muted chats add nothing: 3 unread in one chat and 2 in a muted one give 3.
 */
export const getNumNotReaded = (chats: Chats) =>
  chats?.reduce((sum, chat) => sum + (chat.estaSilenciada ? 0 : (chat.numMensajesNoLeidos ?? 0)), 0) ?? 0;

export const isOwnUser = (message: ChatMessageRecord | undefined, user: Me) =>
  sameId(message?.persona?.idPersona, user?.idPersona);

/**
 * Builds one check for each flag. A missing chat, or one without permissions, counts as not
 * allowed.
 */
const inChat = (flag: keyof ChatPermissions) => (chat?: ChatRecord) => !!chat?.permisos?.[flag];

export const canWriteInChat = inChat('puedeEscribir');
export const canDoVideoCall = inChat('puedeVideoLlamada');
export const canWalkieTalkie = inChat('puedeWalkieTalkie');
export const canCreateQuiz = inChat('puedeCrearVotaciones');
export const canShowMembers = inChat('puedeVerIntegrantes');
export const canEditMembers = inChat('puedeEditarIntegrantes');
export const canShowFiles = inChat('puedeVerFicheros');
export const canGoOut = inChat('puedeAbandonar');
export const canDelete = inChat('puedeEliminar');

/**
 * A deleted message cannot be quoted, even if its permissions still say so.
 */
export const canQuoteMessage = ({ fechaEliminado, permisos }: ChatMessageRecord) =>
  !fechaEliminado && !!permisos?.puedeCitarEnRespuesta;
export const canReactionMessage = ({ fechaEliminado, permisos }: ChatMessageRecord) =>
  !fechaEliminado && !!permisos?.puedeReaccionar;
export const canDeleteMessage = ({ permisos }: ChatMessageRecord) => !!permisos?.puedeEliminar;
/**
 * Sharing depends on the type of the message, not on a permission: only files that are not deleted
 * qualify.
 */
export const canShareMessage = ({ fechaEliminado, tipo }: ChatMessageRecord) =>
  !fechaEliminado && tipo === messageType.file;
export const canSaveMessage = ({ tipo }: ChatMessageRecord) => tipo === messageType.text;
