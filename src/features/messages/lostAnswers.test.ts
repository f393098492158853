/*
 * Runs the shared lost-answer tests on `newMessage`, once for a new thread and once for an answer,
 * against an app on a sandbox. What was really stored is read from the sandbox's own threads, not
 * from the app.
 */
import { testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import { allThreads } from '../../../sandbox/features/messages/mailboxes';
import { getMailbox, newMessage } from './actions';

const app = await appOnSandbox();

const open = () => [getMailbox({ stillWanted: () => true }, {})];
const message = {
  asunto: 'Cubiertas & zinc',
  texto: '<p>¿Lo vemos?</p>',
  idsPersonasEntornosPara: '1:1',
  ficheros: '[]',
};
const threads = () => allThreads(app.sandbox.world);
/**
 * Set by the second case's `open` and read by its `press`, so `open` has to run first.
 */
let answered = 0;

testLostAnswers(app, [
  { method: 'mensajes_addMensaje', makes: true, open, press: () => newMessage(message), held: async () => threads() },
  {
    method: 'mensajes_addMensaje',
    name: 'an answer',
    makes: true,
    open: () => {
      // Takes the last thread that has 2 as sender or recipient, or 0 when there is none.
      answered = threads().findLast(({ from, to }) => [from, ...to].includes(2))?.id ?? 0;
      return open();
    },
    press: () => newMessage({ ...message, idMensajeDelQueEsRespuesta: answered }),
    held: async () => threads().flatMap(({ answers }) => answers),
  },
]);
