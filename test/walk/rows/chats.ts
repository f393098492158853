/*
 * Opens the chat routes. Screens that belong to one conversation name `chat` in `over`, so that it
 * is opened first and fills the store, and they pass just an id.
 */
import type { ChatRecord } from '@/features/chats/records';
import { demoChats } from '../../../sandbox/features/chats/demoChats';
import type { Rows } from '../row';

export const chats = {
  chat: [{}, { variant: 'guest', as: 'guest' }],
  shareWith: { params: () => ({ shareWith: true, shareDataFromSelector: { type: 'text', value: { text: 'Hola' } } }) },
  conversation: Object.entries({
    lake: demoChats.lake,
    media: demoChats.site,
    notice: demoChats.helpDesk,
    holiday: 20,
  }).map(([variant, id]) => ({
    variant,
    over: 'chat',
    // The id goes in as text: the `holiday` entry, 20, opens with '20'.
    params: () => ({ idChat: String(id) }),
  })),
  membersChat: { over: 'chat', params: () => ({ idChat: String(demoChats.lake) }) },
  newChat: [{}, { variant: 'validated', as: 'guest' }],
  newGroupChat: [{}, { variant: 'diffusion', params: () => ({ type: 'diffusion' }) }],
  newInvitationChat: {},
  chatInvitationsPending: { over: 'chat' },
  chatFiles: {},
  listPersonReactions: {
    async params({ ask }) {
      const asked = { contarMensajesSilenciadas: 1, idChat: demoChats.lake };
      const [chat] = await ask<ChatRecord[]>('chats_getConversacionesDePersona', asked);
      // The reactions are made up here; just the members come from the server, from the first chat
      // it answers, and are undefined if it answers none.
      const reactions = { 2: { reaccion: 'me-gusta' }, 11: { reaccion: 'hecho' }, 13: { reaccion: 'ninguna' } };
      return { reactions, chatMembers: chat?.integrantes };
    },
  },
  videoCall: {},
} satisfies Rows;
