/*
 * Checks, against the app on a sandbox, that a reply which the server answers with a 502 leaves
 * the notice in place with its old text and a subtitle saying that the reply waits.
 */
import { appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { showLocalPushNotification } from '@/features/notifications/localNotification';
import { replyFromNotice } from './replyFromNotice';

const { sandbox, signIn } = await appOnSandbox();

test('a reply that the server has not taken is not shown as sent', async () => {
  const { dispatch } = await signIn('regular');
  const shown = () => window.quelva.notices.shown;
  const chat = { idChat: 1, idTipoChat: 1 };
  await showLocalPushNotification({
    type: 'chat',
    data: { chat, message: { idMensajeChat: 1, idTipoChat: 1, texto: 'Hola' } },
  });
  sandbox.fail('chats_nuevoMensajeDeConversacion', { http: 502, error: null });
  // With no notice shown the dispatch is skipped, and the last check fails on the empty list.
  const [notice] = shown();
  if (notice) await dispatch(replyFromNotice(notice, 'Voy'));
  expect(shown()).toMatchObject([{ body: 'Hola', subtitle: 'Reply not sent yet' }]);
});
