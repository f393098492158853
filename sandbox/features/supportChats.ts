/*
 * Answers two questions about support chats, how many there are in each section and which one has
 * a given id, from state kept per world that `chatsOf` hands out after its permission check.
 */
import { type Call, type Feature, method } from '../core/feature';
import { int } from '../core/params';
import { demand } from '../core/refusal';
import { defineState } from '../core/world';
import { dockOf } from '../directory/permissions';

export const supportChats = defineState(() => [
  { idChat: '9001', nombre: 'No puedo abrir los planos', section: 'esperando', unread: 1 },
  { idChat: '9002', nombre: 'Duda con una factura', section: 'esperando', unread: 2 },
  { idChat: '9003', nombre: 'Acceso al portal de clientes', section: 'mios', unread: 3 },
]);

/**
 * A person whose dock has no `chatSoporte` entry is stopped like one for whom it is hidden.
 */
function chatsOf({ world, me }: Call) {
  demand(dockOf(me).chatSoporte?.visible);
  return supportChats(world);
}

export const support: Feature = {
  methods: {
    chatsSoporte_getContadores: method({}, (call) => {
      // With the first data, 'esperando' gives 2 chats and 3 unread messages, 'mios' 1 and 3.
      const count = (name: string) => {
        const chats = chatsOf(call).filter(({ section }) => section === name);
        return { numChats: chats.length, numMensajesNoLeidos: chats.reduce((sum, { unread }) => sum + unread, 0) };
      };
      return { esperando: count('esperando'), mios: count('mios') };
    }),

    chatsSoporte_getChatsSoporte: method({ idChat: int }, (call, params) => ({
      chats: chatsOf(call)
        .filter(({ idChat }) => Number(idChat) === params.idChat)
        .map(({ idChat, nombre }) => ({ idChat, nombre, idTipoChat: 3, integrantes: [], permisos: {} })),
    })),
  },
};
