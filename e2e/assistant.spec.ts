/*
 * Talks to the assistant screen as a signed-in person and checks its answers in the page, in what
 * `window.quelva` records of speech and notices, and while the sandbox holds or fails a request.
 * The first test is one long conversation whose steps build on each other: the timer set near its
 * end must outlive the screen it was asked from. The second opens the same screen with a document
 * attached. In both, a hang or failure is set up before the press that triggers the request.
 */
import type { Page } from '@playwright/test';
import { accounts } from '../sandbox/directory/accounts';
import { demoFile } from '../sandbox/features/files/demoFiles';
import { expect, signIn, test } from './support/fixtures';
import { press } from './support/presses';
import { openRoute } from './support/walk';

test.use({ permissions: ['microphone'] });

/**
 * A snapshot, so each check has to call it again. `hear` is a function, which can't be carried out
 * of the page as data, hence the `undefined`.
 */
const speech = (page: Page) => page.evaluate(() => ({ ...window.quelva.speech, hear: undefined }));
const field = (page: Page) => page.getByRole('textbox');

async function write(page: Page, phrase: string) {
  await field(page).fill(phrase);
  await field(page).press('Enter');
}

test('asked by voice it answers aloud; asked in writing it explains, opens things and sets a timer', async ({
  page,
  sandbox,
}) => {
  await signIn(page, 'regular');
  await openRoute(page, 'quirbo');
  await expect(page.getByText('Si necesitas ayuda')).toBeVisible();

  await page.getByRole('button', { name: 'Mantener pulsado para hablar' }).hover();
  await page.mouse.down();
  await expect(page.getByText('Estoy escuchando')).toBeVisible();
  expect((await speech(page)).listening).toBe('es-ES');
  await page.mouse.up();
  await page.evaluate(() => window.quelva.speech.hear('¿Quién eres?'));
  await expect(page.getByText('Soy QUIRBO, el asistente de Quelva.')).toBeVisible();
  // The array must match in full, so a second utterance would fail here as well as a missing one.
  // It is polled because the text can show before the speech is recorded.
  await expect
    .poll(() => speech(page))
    .toMatchObject({ listening: null, spoken: ['Soy QUIRBO, el asistente de Quelva.'] });
  // Typed without its accent, so the `Cállate` awaited next can't be the echo of the typed words.
  await write(page, 'CALLATE');
  await expect(page.getByText('Cállate')).toBeVisible();
  expect((await speech(page)).timesSilenced).toBe(1);

  await write(page, 'Ayuda');
  await expect(page.getByRole('dialog')).toContainText('Qué puedo hacer');
  await press(page, 'Cerrar');
  await write(page, 'Abre el área Casa del lago');
  const area = page.getByRole('heading', { name: 'Área de trabajo: Casa del lago' });
  await expect(area).toBeVisible();
  await press(page, 'Volver');
  // Held before the press, or the repeated request could be answered before the progress bar is
  // looked for.
  const release = sandbox.hang('areasTrabajo_getAreasTrabajoDeIdPersona');
  await press(page, 'Repetir la acción');
  await expect(page.getByRole('progressbar').filter({ visible: true })).toBeVisible();
  release();
  await expect(area).toBeVisible();
  await press(page, 'Volver');

  await field(page).fill('Pon un temporizador de 5 minutos');
  await press(page, 'Enviar');
  const timer = page.getByRole('timer').filter({ visible: true });
  // The time left runs straight into the whole time, as in `00:04:59` followed by `00:05:00`.
  await expect(timer).toContainText(/00:04:\d\d00:05:00/);
  await press(page, 'Volver');
  await openRoute(page, 'quirbo');
  await expect(field(page)).toBeVisible();
  // Coming back starts an empty conversation, while the timer and its one scheduled notice are
  // still there.
  await expect(page.getByText('Cállate')).toHaveCount(0);
  await expect(timer).toContainText('00:05:00');
  expect(await page.evaluate(() => window.quelva.notices.scheduled.length)).toBe(1);
  await page.evaluate(() => window.quelva.navigation.goBack());
  await expect(field(page)).toHaveCount(0);
  await press(page, 'Eliminar');
  await expect(timer).toHaveCount(0);
  await expect.poll(() => page.evaluate(() => window.quelva.notices.scheduled.length)).toBe(0);
});

test('a question about a document is no markup, and comes back after a failure', async ({ page, sandbox }) => {
  const { idFichero } = demoFile(sandbox.world, accounts.regular.idPersona, 'Memoria.pdf');
  await signIn(page, 'regular');
  await openRoute(page, 'quirbo', { ficheroAnalizado: { idFichero, nombre: 'Memoria.pdf' } });
  const dots = page.getByRole('img', { name: /^Cargando/ });
  const release = sandbox.hang('quirbo_message', { times: 1 });
  // Had the tags been taken for markup, the page would show `esto` without them and the literal
  // text wouldn't be found.
  await write(page, '¿Qué dice <b>esto</b>?');
  await expect(page.getByText('¿Qué dice <b>esto</b>?')).toBeVisible();
  await expect(dots).toBeVisible();
  release();
  await expect(page.getByText(/lo subió Diego/)).toBeVisible();

  sandbox.fail('quirbo_message', { http: 502, error: null });
  await write(page, 'Resúmelo');
  await expect(page.getByText('Se ha producido un error')).toBeVisible();
  await expect(dots).toHaveCount(0);
  // The failed question is back in the field, so it can be sent again without typing.
  await expect(field(page)).toHaveValue('Resúmelo');
});
