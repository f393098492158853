/*
 * Exercises the tabs of the home screen against a sandbox server: the desktop icons, the recent
 * and pinned items, and the indicators. The tests change the sandbox's data or make its calls
 * fail, hang or lose their pushes, act on the page as a user would, and then compare what is shown
 * with the calls that the sandbox recorded. Changes to the data that a screen loads at its start
 * are made before signing in. Results that arrive later are polled for.
 */
import type { Page } from '@playwright/test';
import { DAY } from '../sandbox/core/clock';
import { NO_MOOD } from '../sandbox/directory/moods';
import { allIcons } from '../sandbox/features/home/desktop';
import { shortAddress } from '../sandbox/features/links/model';
import { expect, signIn, test } from './support/fixtures';
import { openTab, setAppState, stackOf } from './support/home';
import { choose, press } from './support/presses';

/**
 * The name must match in full and hidden buttons are dropped, so an icon that is present but not
 * on view does not count.
 */
const icon = (page: Page, name: string) =>
  page.getByTestId('desktop-icons').getByRole('button', { name, exact: true }).filter({ visible: true });

test('the desktop recovers from a failed load, opens a folder and lets an icon out, without pushes', async ({
  page,
  sandbox,
}) => {
  // With pushes muted, the icon has to leave the folder through the page's own handling of the
  // action.
  sandbox.mutePushes();
  const lift = sandbox.fail('iconos_getIconosDeIdPersona', { http: 502, error: null });
  await signIn(page, 'manager');
  await openTab(page, 'Escritorio');
  await expect(page.getByText('No se han podido cargar los iconos')).toBeVisible();
  lift();
  await press(page, 'Volver a intentar');

  await icon(page, 'Mi equipo').click();
  // Holding the button down for 900 ms makes this a long press, which offers the actions instead
  // of opening the icon.
  await icon(page, 'Elena Robles').click({ delay: 900 });
  await press(page, 'Sacar del proyecto');
  await expect(icon(page, 'Elena Robles')).toBeHidden();
  await press(page, 'Volver');

  const filter = page.getByRole('searchbox');
  await filter.fill('ul>');
  await expect(page.getByTestId('desktop-icons').getByRole('button')).toHaveCount(0);
  // The filter ignores case and accents: LASER finds "medidor láser".
  await filter.fill('LASER');
  await expect(page.getByTestId('desktop-icons').getByRole('button')).toHaveText([/medidor láser/]);
  await filter.fill('elena');
  await icon(page, 'Elena Robles').click();
  await expect.poll(() => stackOf(page)).toEqual(['home', 'userInfo']);
});

test("a shortcut to one of the platform's own addresses is busy until that opens", async ({ page, sandbox }) => {
  const { link } = [...allIcons(sandbox.world).values()].find((one) => one.link?.idEntidad === 25) ?? {};
  // Alters the link inside the sandbox's world itself, so that the icon loaded after the sign-in
  // already carries the short address.
  Object.assign(link?.params ?? {}, { URL: shortAddress(sandbox.world, 'Persona') });
  await signIn(page, 'manager');
  await openTab(page, 'Escritorio');
  await page.getByRole('searchbox').fill(link?.nombre ?? '');
  // Holding back the decoding keeps the icon busy long enough to be seen; release lets the screen
  // open.
  const release = sandbox.hang('enlaces_decodificarEnlace');
  await icon(page, link?.nombre ?? '').click();
  await expect(page.getByTestId('desktop-icons').getByRole('progressbar')).toBeVisible();
  release();
  await expect.poll(() => stackOf(page)).toEqual(['home', 'userInfo']);
});

test('the last actions follow pushes, and a pin is coloured, dragged and removed', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  await openTab(page, 'Últimas acciones');
  await expect(page.getByTestId('next-and-recent').getByText('Calendario')).toBeVisible();
  await openTab(page, 'Lista rápida');
  // The lookahead leaves out the buttons whose names begin with "Opciones", so a row is counted
  // once and not twice.
  const pins = page.getByTestId('fast-list').getByRole('button', { name: /^(?!Opciones)/ });
  await expect(pins).toHaveCount(8);
  // The call is made outside the page, so the list can learn of the new pin only from the server.
  // The eight rows are awaited first to have the list loaded by then.
  await sandbox.callAs('manager', 'recientes_marcar', {
    version: 1,
    marcarWIP: 1,
    idEntidad: 3,
    idActividad: 3,
    titulo: 'Urgente',
  });
  await expect(pins.first()).toHaveAccessibleName('Urgente');

  await choose(page, 'Opciones: Urgente', 'Colorear');
  await press(page, 'Sin color');
  // Matching against an array of one also proves that the colour was sent a single time.
  await expect.poll(() => sandbox.calls('recientes_setColor')).toMatchObject([{ params: { unset: '1' } }]);

  await page.getByRole('switch', { name: 'Ordenar' }).click();
  const { x = 0, y = 0 } = (await pins.first().boundingBox()) ?? {};
  await page.mouse.move(x + 150, y + 20);
  await page.mouse.down();
  // The pointer moves on only after the row is lifted. It then goes from y + 20 to y + 120, in 8
  // steps that give the drag intermediate positions.
  await expect(page.getByTestId('lifted-row')).toBeVisible();
  await page.mouse.move(x + 150, y + 120, { steps: 8 });
  await page.mouse.up();
  await expect.poll(() => sandbox.calls('recientes_setOrden')).toHaveLength(1);
  await expect(pins.first()).not.toHaveAccessibleName('Urgente');
  // Letting go of the row must not count as a press that opens it.
  expect(await stackOf(page)).toEqual(['home']);

  await page.getByRole('switch', { name: 'Ordenar' }).click();
  await choose(page, 'Opciones: Urgente', 'Eliminar');
  await expect(pins).toHaveCount(8);
  await pins.first().click();
  await expect.poll(() => stackOf(page)).toEqual(['home', 'activities']);
});

test('what is upcoming is asked for again on another day, and after a gap in the pushes', async ({ page, sandbox }) => {
  const asked = () => sandbox.calls('widgets_getProximamente').length;
  const changedYesterday = page.getByTestId('fast-list').getByText(/^Ayer,/);
  await signIn(page, 'manager');
  await openTab(page, 'Últimas acciones');
  await expect(page.getByTestId('next-and-recent').getByText('Calendario')).toBeVisible();
  let before = asked();
  sandbox.dropSockets('network');
  await expect.poll(asked, { timeout: 15_000 }).toBeGreaterThan(before);
  // A fresh count is taken here, so the requests caused by the lost connection are not mistaken
  // for those of the new day.
  before = asked();
  // The label has to be present now, or its absence at the end would prove nothing.
  await expect(changedYesterday).not.toHaveCount(0);
  await setAppState(page, 'background');
  // The day changes while the app is in the background, so the return has to notice it. What was
  // yesterday's is then two days old and may no longer read "Ayer,".
  await page.clock.setSystemTime(Date.now() + DAY);
  await setAppState(page, 'active');
  await expect.poll(asked).toBeGreaterThan(before);
  await expect(changedYesterday).toHaveCount(0);
});

test('the indicators: a birthday, the quote of the hour, the last access and the poll', async ({ page, sandbox }) => {
  sandbox.person('regular').estadoAnimo = NO_MOOD;
  await signIn(page);
  await press(page, /Elige la frase/);
  await page.getByRole('radio', { name: 'Hoy es mi cumpleaños' }).click();
  await press(page, 'Aceptar');
  await expect(page.getByTestId('celebration')).toBeVisible();
  await page.keyboard.press('Escape');

  await press(page, 'Frase de película');
  // The expected quote is read from storage, so the test holds whichever one is current.
  const { frase } = await page.evaluate(() => JSON.parse(localStorage.getItem('quelva:currentMovie') ?? ''));
  await expect(page.getByRole('dialog')).toContainText(frase);
  await page.keyboard.press('Escape');

  await press(page, 'Ocultar el último acceso');
  await page.reload();
  // The exact match matters: by default a name matches as a part and without regard to case, so
  // "Ocultar el último acceso" would fit too.
  await expect(page.getByRole('button', { name: 'Último acceso', exact: true })).toBeVisible();

  // Just the first vote fails. The second press of "Enviar" succeeds without choosing again, so
  // the choice must outlast the error.
  sandbox.fail('votaciones_votar', { error: 'Ahora no', times: 1 });
  await press(page, 'Encuesta Quelva');
  await page.getByRole('radio', { name: 'La Palma' }).click();
  await press(page, 'Enviar');
  await expect(page.getByText('Ahora no')).toBeVisible();
  await press(page, 'Enviar');
  await expect(page.getByRole('link', { name: /^La Palma, \d+ %/ })).toBeVisible();
});
