/*
 * Opens the message routes, two of them with a message read from the server.
 */
import type { InternalMessageRecord } from '@/features/messages/records';
import type { Rows, Scene } from '../row';

async function answered({ ask }: Scene) {
  const page = { idsEntornosPersona: 1, numMensajes: 2 };
  // Two messages are asked for because the second is wanted: index 1 of the page.
  return (await ask<[unknown, InternalMessageRecord]>('mensajes_getMensajesDePersona', page))[1];
}

export const messages = {
  timelineMessages: {},
  messages: { params: async (scene) => ({ idsMessages: [(await answered(scene)).idMensaje] }) },
  newMessage: [{}, { variant: 'answer', params: async (scene) => ({ message: await answered(scene) }) }],
} satisfies Rows;
