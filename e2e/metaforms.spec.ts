/*
 * Runs metaforms, searches over many forms, and checks their pause, their results table and their
 * password prompt. Both tests start a run from the form with 'Aceptar'; the button that opens the
 * results then carries the number found.
 */
import { demoChats } from '../sandbox/features/chats/demoChats';
import { demoMetaforms } from '../sandbox/features/forms/metaforms';
import { DEMO_NET_PASSWORD } from '../sandbox/features/nets/demoNets';
import { expect, signIn, test } from './support/fixtures';
import { press } from './support/presses';
import { openRoute } from './support/walk';

const RUN = 'metaformularios_ejecutarMetaformulario';

test('a paused run leaves nothing in the next one, whose table is searched', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  await openRoute(page, 'metaForms');
  await press(page, 'Partes de obra del año');
  // Hangs the first call that has an offset, which is the request for the second page. The first
  // page is answered, so the run stands at 50 forms when it is paused.
  const releaseSecondPage = sandbox.hang(RUN, { times: 1, when: (params) => !!params.idActividadOffset });
  await press(page, 'Aceptar');
  await expect(page.getByText('50 formularios encontrados')).toBeVisible();
  await press(page, 'Pausar');
  const paused = page.getByText('Se ha detenido la búsqueda antes de finalizar');
  await expect(paused).toBeVisible();
  await page.keyboard.press('Escape');
  await openRoute(page, 'conversation', { idChat: String(demoChats.pair) });
  // The notice belongs to its own screen: hidden behind the conversation, back on return.
  await expect(paused).toBeHidden();
  await press(page, 'Volver');
  await expect(paused).toBeVisible();
  await page.getByRole('button', { name: 'Realizar nueva' }).click();

  await press(page, 'Aceptar');
  // The paused run's answer is let go once the new run has started, when its rows could still get
  // mixed in.
  releaseSecondPage();
  await page.getByRole('button', { name: /^Abrir 64\d formularios/ }).click();
  const rows = page.getByTestId('result-row');
  await expect(rows.first()).toBeVisible();
  // More than 640 forms were found, yet the table keeps fewer than 100 rows in the page.
  expect(await rows.count()).toBeLessThan(100);
  // Finds "Iñaki" without regard to capitals or the tilde.
  await page.getByRole('searchbox').fill('INAKI');
  await expect(rows.filter({ hasNotText: 'Iñaki' })).toHaveCount(0);
  await rows.getByRole('button', { name: '3 archivos' }).first().click();
  await expect(page.getByRole('button', { name: 'Albarán 3.pdf' })).toBeVisible();
});

test('a metaform of an encrypted net asks for its password first', async ({ page }) => {
  await signIn(page, 'manager');
  await openRoute(page, 'metaForm', { idMetaformulario: demoMetaforms.encrypted });
  await page.locator('input[type=password]').fill(DEMO_NET_PASSWORD);
  await page.keyboard.press('Enter');
  await expect(page.locator('input[type=password]')).toBeHidden();
  await press(page, 'Aceptar');
  await expect(page.getByRole('button', { name: /^Abrir [1-9]/ })).toBeVisible();
});
