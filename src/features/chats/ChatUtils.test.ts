/*
 * Checks the order of the chat list, the choice of chats for sharing and the search by name.
 */
import { expect, test } from 'vitest';
import { initDatabase } from '@/core/storage/database';
import { findChatsByText, sortChats } from './ChatUtils';
import { getChatsToShareSelector, setChatsToShareSelector } from './chatsToShare';
import type { ChatRecord } from './records';

test('the first chat stays first; then come the highlighted, the unread and the newest', () => {
  const chats: ChatRecord[] = [
    { idChat: 'first', ultimaModificacionMS: 1 },
    { idChat: 'old', ultimaModificacionMS: 2 },
    { idChat: 'new', ultimaModificacionMS: 9 },
    { idChat: 'unread', ultimaModificacionMS: 3, numMensajesNoLeidos: 1 },
    { idChat: 'starred', ultimaModificacionMS: 2, destacada: 1 },
  ];
  // 'first' is the oldest and still leads. 'starred' with time 2 goes before 'unread' with 3,
  // which goes before 'new' with 9.
  expect(sortChats(chats).map(({ idChat }) => idChat)).toEqual(['first', 'starred', 'unread', 'new', 'old']);
});

test('the four newest private and group chats are kept for sharing', () => {
  initDatabase();
  // The times are 0, 1, 2, 3, 4, 4. Chat '2' drops out for its type 3, '4' and '5' tie and keep
  // their order, and '0' is one too many.
  const chats = [1, 2, 3, 1, 2, 1].map((idTipoChat, time) => ({
    idChat: String(time),
    idTipoChat,
    ultimaModificacionMS: Math.min(time, 4),
  }));
  setChatsToShareSelector(chats);
  expect(getChatsToShareSelector().map(({ idChat }) => idChat)).toEqual(['4', '5', '3', '1']);
});

test("a private chat is found by the other person's name, whatever its accents", () => {
  const me = { idPersona: 1, nombre: 'Ana' };
  const integrantes = [{ persona: me }, { persona: { idPersona: 2, nombre: 'Iñaki' } }];
  const chats = [{ idChat: '1', idTipoChat: 1, nombre: 'PRIVATE 1 - 2', integrantes }];
  // 'ana' is the searcher's own name and 'private' only stands in the stored name, so neither
  // finds the chat.
  expect(['INAKI', 'ana', 'private'].map((text) => findChatsByText(me, chats, text).length)).toEqual([1, 0, 0]);
});
