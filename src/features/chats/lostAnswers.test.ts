/*
 * Lists the chat actions to be tried against a sandbox server when an answer gets lost. Each case
 * names the server method, the loads that fill the store first, the action to press and a reader
 * of what the server then holds. The readers go to the sandbox rather than the app's store, so
 * they show what really happened there. All cases share one app and one sandbox.
 */
import { testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import { demoChats } from '../../../sandbox/features/chats/demoChats';
import { chatById } from '../../../sandbox/features/chats/model';
import {
  activeMuteNotifications,
  addChat,
  addChatByInvitation,
  addUserFromConversation,
  deleteConversation,
  deletePendingInvitationChat,
  deleteUserFromConversation,
  getChatsFromPerson,
  getChatsInvitations,
  highlightConversation,
  leaveConversation,
  toggleChatSupervisor,
} from './actions/chats';
import { deleteChatMessage, getMessagesConversation, reactionToMessage } from './actions/messages';
import { chatType } from './codes';

const app = await appOnSandbox();
const { sandbox } = app;

/**
 * The store's chat ids are strings, the sandbox's are not; hence the conversion here and the plain
 * value in `lake`.
 */
const idChat = String(demoChats.lake);
/**
 * Ids of persons in the sandbox. The first owns the message that is deleted and reacted to, the
 * second is the member acted upon, the third is the one to be added.
 */
const [ME, COLLEAGUE, NEWCOMER] = [2, 11, 12];
/**
 * Returns a function, so that the list is fetched when the case asks for it and not while the
 * table is built.
 */
const chatsOf = (who: 'regular' | 'manager') => () =>
  sandbox.callAs<unknown[]>(who, 'chats_getConversacionesDePersona', { contarMensajesSilenciadas: 1 });
const open = () => [getChatsFromPerson()];
/**
 * The message cases need the chat's messages in the store as well as the list of chats.
 */
const openMessages = () => [...open(), getMessagesConversation({ idChat })];

/**
 * Looked up anew at each call, so a reader does not keep hold of an older state.
 */
const lake = () => chatById(sandbox.world, demoChats.lake);
/**
 * Gives the members that carry the flag, so setting or clearing it changes the length of the list.
 */
const membersWith = (flag: 'activo' | 'muted' | 'highlighted' | 'supervisor') => async () =>
  [...lake().members.values()].filter((member) => member[flag]);
/**
 * The newest message by that person. It is worked out when the action is pressed, so it follows
 * what the sandbox holds by then.
 */
const ownMessage = () => String(lake().messages.findLast(({ idPersona }) => idPersona === ME)?.id);

const EMAIL = 'rosa@example.org';
const invitations = () => [getChatsInvitations()];
/**
 * Unwraps the list from the answer, so the cases for adding and deleting an invitation compare
 * plain arrays.
 */
const invited = async (who: 'regular' | 'manager') => {
  const { arrayChatsInvitaciones } = await sandbox.callAs<{ arrayChatsInvitaciones: unknown[] }>(
    who,
    'chats_getConversacionExterna',
  );
  return arrayChatsInvitaciones;
};

testLostAnswers(app, [
  {
    method: 'chats_addConversacion',
    open,
    // This case and the one for an invitation carry `makes`: both create a new record, while the
    // others change or remove something that exists.
    press: () => addChat({ idsIntegrantes: '2,1,3', nombre: 'Cubiertas', idTipoChat: chatType.group }),
    held: chatsOf('regular'),
    makes: true,
  },
  {
    method: 'chats_personaAbandonaConversacion',
    open,
    press: () => leaveConversation({ idChat, idEntornoChat: 1 }),
    held: chatsOf('regular'),
  },
  {
    method: 'chats_deleteConversacion',
    who: 'manager',
    open,
    press: () => deleteConversation({ idChat }),
    held: chatsOf('manager'),
  },
  {
    method: 'chats_silenciarConversacion',
    open,
    press: () => activeMuteNotifications({ type: 'mute', idChat }),
    held: membersWith('muted'),
  },
  {
    method: 'chats_destacarConversacion',
    open,
    // Takes the mark away rather than setting it, unlike the mute case above.
    press: () => highlightConversation({ idChat, highlight: false }),
    held: membersWith('highlighted'),
  },
  {
    method: 'chats_personaEntraEnConversacion',
    who: 'manager',
    open,
    press: () => addUserFromConversation({ idChat, idEntornoChat: 1, idPersonaNueva: NEWCOMER }),
    held: membersWith('activo'),
  },
  {
    method: 'chats_expulsarPersonaDeConversacion',
    who: 'manager',
    open,
    press: () => deleteUserFromConversation({ idChat, idPersonaEliminada: COLLEAGUE }),
    held: membersWith('activo'),
  },
  {
    method: 'chats_setPersonaSupervisorConversacion',
    who: 'manager',
    open,
    press: () => toggleChatSupervisor({ idChat, idPersonaDestino: COLLEAGUE, quitar: true }),
    held: membersWith('supervisor'),
  },
  {
    method: 'chats_expulsarPersonaDeConversacion',
    name: 'oneself',
    who: COLLEAGUE,
    open,
    // Actor and target are the same person here, unlike in the manager's case for the same method.
    // The `name` tells the two apart.
    press: () => deleteUserFromConversation({ idChat, idPersonaEliminada: COLLEAGUE }),
    held: membersWith('activo'),
  },
  {
    method: 'chats_setPersonaSupervisorConversacion',
    name: 'oneself',
    who: COLLEAGUE,
    open,
    press: () => toggleChatSupervisor({ idChat, idPersonaDestino: COLLEAGUE, quitar: true }),
    held: membersWith('supervisor'),
  },
  {
    method: 'chats_deleteMensajeDeConversacion',
    open: openMessages,
    press: () => deleteChatMessage({ idChat, idMensajeChat: ownMessage() }),
    // A deleted message is recognised by its `deletedAt`, so the marked ones are listed.
    held: async () => lake().messages.filter(({ deletedAt }) => deletedAt),
  },
  {
    method: 'chats_reaccionar_a_mensaje',
    open: openMessages,
    press: () => reactionToMessage({ idChat, idMensajeChat: ownMessage(), reaccion: 'risa' }),
    // Flattens the reactions of all messages into one list; messages without any add nothing.
    held: async () => lake().messages.flatMap(({ reactions }) => [...(reactions?.values() ?? [])]),
  },
  {
    method: 'chats_addConversacionExterna',
    open: invitations,
    press: () => addChatByInvitation({ email: EMAIL }),
    held: () => invited('regular'),
    makes: true,
  },
  {
    method: 'chats_eliminarConversacionExterna',
    who: 'manager',
    open: invitations,
    // The invitation's id comes from the store, so the `open` load must have run before this.
    press: ({ chats }) =>
      deletePendingInvitationChat({ idChatInvitacion: chats.chatsInvitations?.[0]?.idChatInvitacion ?? '' }),
    held: () => invited('manager'),
  },
]);
