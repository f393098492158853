import { testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import { demoChats } from '../../../sandbox/features/chats/demoChats';
import { addChat, deleteConversation, getChatsFromPerson, leaveConversation } from './actions/chats';
import { chatType } from './codes';

const app = await appOnSandbox();

const idChat = String(demoChats.lake);
const chatsOf = (who: 'regular' | 'manager') => () =>
  app.sandbox.callAs<unknown[]>(who, 'chats_getConversacionesDePersona', { contarMensajesSilenciadas: 1 });
const open = () => [getChatsFromPerson()];

testLostAnswers(app, [
  {
    method: 'chats_addConversacion',
    open,
    press: () => addChat({ idsIntegrantes: '2,1,3', nombre: 'Cubiertas', idTipoChat: chatType.group }),
    held: chatsOf('regular'),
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
]);
