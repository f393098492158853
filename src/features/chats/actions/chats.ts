/*
 * Loads the person's chats and changes them on the server: making, muting, highlighting and
 * leaving chats, their members and roles, and invitations by mail. Loaded chats pass through
 * `prepareChat` before they are stored. Many changes carry a `lookUp`, which reads the server
 * again to learn whether a change whose answer was lost took place. Adding a chat or an invitation
 * first makes sure that the earlier ones are known, since the look-up tells a new entry by
 * comparing with them.
 */
import type { PersonRecord } from '@/core/records';
import { sessionTimeout } from '@/core/sessionScope';
import type { Thunk } from '@/core/store/store';
import { type Id, sameId } from '@/core/utils/sameId';
import { setChatsKeysNames } from '@/features/files/chatFolders';
import { callServer, type ServerAction, saveOnServer } from '@/service/callServer';
import { heard } from '@/service/echoes';
import { hasReason } from '@/service/errors/errorTexts';
import { soundOnes } from '@/service/errors/soundOnes';
import { found, holds, newSince } from '@/service/found';
import { afterReading, thenRead } from '@/service/soon';
import { findChat, getChatTitle, otherMember } from '../ChatUtils';
import { CHAT_CHANGES, chatsSlice } from '../chatsSlice';
import { chatType } from '../codes';
import type { ChatRecord, InChat, SentInvitationRecord } from '../records';

const { actions } = chatsSlice;

const LIST = 'chats_getConversacionesDePersona';

/** The conversation closes first: a chat that vanishes under it counts as lost. */
const REMOVAL_DELAY_MS = 500;

/**
 * Gives back a copy without the mail settings and leaves the person that came in unchanged.
 */
function withoutMailSettings(person?: PersonRecord & { notificacionesEmail?: unknown }) {
  if (!person) return person;
  const { notificacionesEmail: _, ...rest } = person;
  return rest;
}

/**
 * Ids become text, whatever the server sends. Both the creator and the members lose their mail
 * settings.
 */
function prepareChat(given: ChatRecord, user?: PersonRecord | null): ChatRecord {
  const chat = {
    ...given,
    idChat: String(given.idChat),
    personaCreador: withoutMailSettings(given.personaCreador),
    integrantes: given.integrantes?.map((member) => ({ ...member, persona: withoutMailSettings(member.persona) })),
  };
  // For a private chat the other member is kept on the chat itself, so that readers need not
  // search the members.
  return chat.idTipoChat === chatType.private ? { ...chat, integranteChatPrivadoMovil: otherMember(chat, user) } : chat;
}

/** Loads the person's chats, or one of them again. */
export const getChatsFromPerson =
  ({ idChat }: { idChat?: Id } = {}): ServerAction<ChatRecord[]> =>
  async (dispatch, getState) => {
    const { user } = getState().user;
    // One chat alone must not pass for the whole list.
    const asked = idChat && getState().chats.chats ? String(idChat) : undefined;
    const outcome = await dispatch(
      callServer(
        LIST,
        { contarMensajesSilenciadas: 1, idChat: asked },
        {
          pick: (chats: ChatRecord[] = []) => soundOnes(chats, (chat) => prepareChat(chat, user)),
          // `idChat` tells the store whether these chats replace the list or only renew one of its
          // entries.
          store: (chats) => actions.CHATS_GET_CHATS_SUCCESS({ chats, idChat: asked }),
          keepPushed: CHAT_CHANGES,
        },
      ),
    );
    // The folders of chat files are named after the titles that the person sees, so this waits for
    // a good answer.
    if (outcome.ok) setChatsKeysNames(outcome.data, (chat) => getChatTitle(chat, user));
    return outcome;
  };

/** The chat from the list, or from the server when the list lacks it. Undefined when the person has no such chat. */
export const getChat =
  ({ idChat }: { idChat: Id }): ServerAction<ChatRecord | undefined> =>
  async (dispatch, getState) => {
    // A function, because the store has to be read again after the request.
    const listed = () => findChat(getState().chats.chats, idChat);
    const outcome = listed() ? undefined : await dispatch(getChatsFromPerson({ idChat }));
    // A failed request is passed on as it is. If it succeeded and the chat is still not listed,
    // the outcome is ok with undefined.
    return outcome?.ok === false ? outcome : { ok: true, data: listed() };
  };

/**
 * Someone who has left may still be among the members, so only active ones count.
 */
const memberIn = (chat: ChatRecord | undefined, idPersona: Id) =>
  chat?.integrantes?.find((member) => member.activo && sameId(member.persona?.idPersona, idPersona));

/** Two persons have one private chat, whoever made it. */
const privateChatOf = (chats: ChatRecord[], idsIntegrantes: string) =>
  chats.find(
    (chat) => chat.idTipoChat === chatType.private && idsIntegrantes.split(',').every((id) => memberIn(chat, id)),
  );

/**
 * `idsIntegrantes` holds the ids separated by commas, as in '2,1'.
 */
export type NewChat = { idsIntegrantes: string; nombre: string; idTipoChat: number; motivacion?: string };

const foundNewChat = ({ nombre, idTipoChat, idsIntegrantes }: NewChat) =>
  found(getChatsFromPerson(), (chats, { before, isMe }) => {
    // For a private chat the members are enough, and it may be older than this request.
    if (idTipoChat === chatType.private) return privateChatOf(chats, idsIntegrantes)?.idChat;
    // Other chats may share a name, so the right one must be missing from the earlier list, made
    // by this person and named alike.
    const made = newSince(before.chats.chats, chats, 'idChat');
    return made.find((chat) => isMe(chat.personaCreador) && holds(chat, { nombre }))?.idChat;
  });

/** Gives the new chat's id. Where chats need validation, `getChat` finds it only once a manager has accepted it. */
export const addChat = ({ motivacion, ...chat }: NewChat) =>
  afterReading(
    ({ chats }) => !!chats.chats,
    getChatsFromPerson(),
    saveOnServer(
      'chats_addConversacion',
      { ...chat, motivacion: motivacion || undefined },
      {
        pick: String,
        lookUp: heard(
          ({ idChat }: { idChat?: Id }) => idChat && String(idChat),
          motivacion ? undefined : foundNewChat(chat),
        ),
      },
    ),
  );

/**
 * For 2 and 1 this gives the members '2,1' and the name 'PRIVATE 2 - 1'. That name is not shown as
 * the title, since `getChatTitle` takes the other member's.
 */
export const privateChatBetween = (me: Id | undefined, other: Id | undefined): NewChat => ({
  idsIntegrantes: `${me},${other}`,
  nombre: `PRIVATE ${me} - ${other}`,
  idTipoChat: chatType.private,
});

/**
 * The call names the state that is wanted and does not toggle it, so repeating it ends in the same
 * state.
 */
export const activeMuteNotifications = ({ type, idChat }: InChat & { type: 'mute' | 'active' }) =>
  saveOnServer(
    type === 'mute' ? 'chats_silenciarConversacion' : 'chats_escucharConversacion',
    { idChat },
    {
      store: () => actions.CHATS_ACTIVE_MUTE_NOTIFICATIONS_CHAT({ idChat, mute: type === 'mute' }),
      repeatable: true,
    },
  );

export const highlightConversation = ({ idChat, highlight }: InChat & { highlight: boolean }) =>
  saveOnServer(
    'chats_destacarConversacion',
    { idChat, quitar: !highlight },
    {
      store: () => actions.CHATS_HIGHLIGHT_CHAT_SUCCESS({ idChat, highlight }),
      repeatable: true,
    },
  );

/**
 * Returns at once. The chat stays in the list until `delay` milliseconds have passed.
 */
export const removeChatSoon =
  (idChat: string, delay: number): Thunk =>
  (dispatch) => {
    sessionTimeout(() => dispatch(actions.CHATS_REMOVE_CHAT_SUCCESS({ idChat })), delay);
  };

/** Stores nothing: a chat that vanishes under its open conversation counts as lost. */
const foundGone = ({ idChat }: InChat) =>
  found(
    callServer<ChatRecord[] | undefined>(LIST, { contarMensajesSilenciadas: 1, idChat }),
    (chats) => !!chats && !findChat(chats, idChat),
  );

/** While the chat is marked, the push about the same event does not close the conversation a second time. */
const removing =
  (idChat: string, call: ServerAction): ServerAction =>
  async (dispatch) => {
    // Marked before the call, because the push may arrive ahead of the answer.
    dispatch(actions.CHATS_CHAT_TO_REMOVE({ idChat }));
    const outcome = await dispatch(call);
    // After a success the mark stays while the chat waits for its removal. After a failure it is
    // cleared, so that a later push about this chat is heeded again.
    dispatch(outcome.ok ? removeChatSoon(idChat, REMOVAL_DELAY_MS) : actions.CHATS_CHAT_TO_REMOVE({ idChat: null }));
    return outcome;
  };

/**
 * A repeated request does no harm here, as the person is out of the chat either way, and the
 * look-up settles a lost answer.
 */
export const leaveConversation = (params: InChat & { idEntornoChat: number }) =>
  removing(
    params.idChat,
    saveOnServer('chats_personaAbandonaConversacion', params, { repeatable: true, lookUp: foundGone(params) }),
  );

/** For all its members. */
export const deleteConversation = ({ idChat }: InChat) =>
  removing(
    idChat,
    saveOnServer('chats_deleteConversacion', { idChat }, { repeatable: true, lookUp: foundGone({ idChat }) }),
  );

/**
 * `isIn` is the state that the change should have led to: true after adding a person, false after
 * removing one.
 */
const foundMember = (idChat: string, idPersona: Id, isIn: boolean) =>
  found(getChatsFromPerson({ idChat }), (chats, { isMe }) => {
    const chat = findChat(chats, idChat);
    // A chat that the server no longer lists for this person shows that a removal worked only if
    // the removed person is the user. For anyone else it proves nothing, and it never confirms an
    // addition.
    return chat ? !!memberIn(chat, idPersona) === isIn : !isIn && isMe({ idPersona });
  });

export const addUserFromConversation = (params: InChat & { idEntornoChat: number; idPersonaNueva: Id }) =>
  saveOnServer('chats_personaEntraEnConversacion', params, {
    repeatable: true,
    lookUp: foundMember(params.idChat, params.idPersonaNueva, true),
  });

export const deleteUserFromConversation = (params: InChat & { idPersonaEliminada: Id }) =>
  saveOnServer('chats_expulsarPersonaDeConversacion', params, {
    // The member is taken out of the held chat without loading that chat again.
    store: () => actions.CHATS_DELETE_USER_CHAT_SUCCESS(params),
    repeatable: true,
    lookUp: foundMember(params.idChat, params.idPersonaEliminada, false),
  });

export const toggleChatSupervisor = (params: InChat & { idPersonaDestino: Id; quitar?: boolean }) =>
  saveOnServer(
    'chats_setPersonaSupervisorConversacion',
    { ...params, quitar: !!params.quitar },
    {
      repeatable: true,
      // Who gives up the role may change no other.
      lookUp: found(getChatsFromPerson(params), (chats) => {
        const member = memberIn(findChat(chats, params.idChat), params.idPersonaDestino);
        // Both sides are turned into booleans, so a missing `supervisor` or `quitar` counts as
        // false. With the role given and `quitar` left out, false equals false and the change is
        // confirmed.
        return !!member && !member.supervisor === !!params.quitar;
      }),
    },
  );

/** The caller tells a refusal that has a reason. */
export const addChatByInvitation = ({ email }: { email: string }): ServerAction =>
  thenRead(
    afterReading(
      ({ chats }) => !!chats.chatsInvitations,
      getChatsInvitations(),
      saveOnServer(
        'chats_addConversacionExterna',
        { email },
        {
          quiet: hasReason,
          lookUp: found(getChatsInvitations(), (invitations, { before }) =>
            newSince(before.chats.chatsInvitations, invitations, 'idChatInvitacion').some(
              (held) => held.email === email,
            ),
          ),
        },
      ),
    ),
    getChatsInvitations(),
  );

/**
 * Serves `addChatByInvitation` three times: to know the earlier invitations, to look up a lost
 * answer and to show the new one afterwards.
 */
export const getChatsInvitations = () =>
  callServer(
    'chats_getConversacionExterna',
    {},
    {
      // An answer without invitations becomes an empty list. That counts as known, so a person
      // without any can still send the first one.
      pick: (data?: { arrayChatsInvitaciones?: SentInvitationRecord[] }) => data?.arrayChatsInvitaciones ?? [],
      store: (invitations) => actions.CHAT_CHATS_INVITATIONS({ invitations }),
    },
  );

export const deletePendingInvitationChat = ({ idChatInvitacion }: Pick<SentInvitationRecord, 'idChatInvitacion'>) =>
  saveOnServer(
    'chats_eliminarConversacionExterna',
    { idChatInvitacion },
    {
      // The rest of the held list is kept, so the invitation disappears without another request.
      store: (_, { chats }) =>
        actions.CHAT_CHATS_INVITATIONS({
          invitations: (chats.chatsInvitations ?? []).filter((held) => held.idChatInvitacion !== idChatInvitacion),
        }),
      repeatable: true,
      lookUp: found(
        getChatsInvitations(),
        (invitations) => !invitations.some((held) => sameId(held.idChatInvitacion, idChatInvitacion)),
      ),
    },
  );
