/*
 * Checks that copying a message turns its stored markup into plain text without losing line breaks
 * or indentation.
 */
import { expect, test, vi } from 'vitest';
import { copyText } from '@/components/ui/outside/copyText';
import { messageOptions } from './conversationOptions';

// Vitest lifts this above the imports, so the options already receive the fake.
vi.mock('@/components/ui/outside/copyText', () => ({ copyText: vi.fn() }));

test('a copied message keeps its lines and blanks', async () => {
  const context = { chat: { idChat: '1' }, dispatch: vi.fn(), submit: vi.fn(), setMessageToReply: vi.fn() };
  // Holds an entity, a break and four leading blanks.
  const code = { idMensajeChat: '1', tipo: 1, texto: 'if (a &lt; b)<br>    salta;' };
  const copy = messageOptions(context, code).find(({ id }) => id === 'message-copy');
  await copy?.run?.();
  expect(copyText).toHaveBeenCalledWith('if (a < b)\n    salta;', expect.anything());
});
