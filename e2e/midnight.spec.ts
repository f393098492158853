/*
 * Opens several screens shortly before midnight, moves the page's clock past it, and checks that
 * their day labels change without a reload.
 */
import { demoChats } from '../sandbox/features/chats/demoChats';
import { expect, signIn, test } from './support/fixtures';
import { press } from './support/presses';
import { openRoute } from './support/walk';

test('what is open over midnight calls yesterday no longer today', async ({ page, sandbox }) => {
  const evening = new Date('2041-05-06T23:30:00+02:00');
  // Server and page get the same evening, and the page's clock is installed before sign-in, so
  // that the app's timers run on it.
  sandbox.clock.set(evening);
  await page.clock.install({ time: evening });
  await signIn(page, 'manager');
  await openRoute(page, 'times');
  await press(page, 'Detener: Entrevistas');
  await openRoute(page, 'calendar');
  await openRoute(page, 'chat');
  await openRoute(page, 'conversation', { idChat: String(demoChats.pair) });
  await page.getByRole('textbox', { name: 'Escribe tu mensaje aquí' }).fill('Hasta mañana');
  await press(page, 'Enviar');

  const shown = (text: string) => page.getByText(text, { exact: true });
  for (const text of ['Hoy', 'Eventos de hoy', '23:30', 'HOY']) await expect(shown(text)).not.toHaveCount(0);
  // 23:30 plus 31 minutes is 00:01 on the next day; every screen opened above has to relabel
  // itself.
  await page.clock.fastForward('00:31:00');
  for (const text of ['6 de mayo de 2041', 'Eventos de ayer', 'Ayer', 'HACE UN DÍA'])
    await expect(shown(text)).toHaveCount(1);
});
