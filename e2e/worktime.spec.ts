/*
 * Drives the chronometer and digital-disconnection screens in a browser while the test steers the
 * sandbox that answers them. A test signs in, usually opens a screen by its route, works it
 * through visible Spanish labels, and then checks the page, the calls the sandbox recorded or the
 * sandbox's own data. The sandbox can also act as a second device, refuse or hold an answer, and
 * stay silent about changes. Waiting on the page or polling the calls comes before the next step,
 * because answers and pushes arrive asynchronously.
 */
import type { Page } from '@playwright/test';
import { DAY, formatTime, MINUTE } from '../sandbox/core/clock';
import { chronometerTable } from '../sandbox/features/worktime/chronometerTable';
import { expect, signIn, test } from './support/fixtures';
import { button } from './support/locators';
import { choose } from './support/presses';
import { openRoute } from './support/walk';

/**
 * Finds a chronometer's card by its exact name, so a longer name containing the same words does
 * not match. The locator is looked up afresh at each use and so survives a redraw of the list.
 */
const row = (page: Page, name: string) =>
  page.getByTestId('chronometer').filter({ has: page.getByText(name, { exact: true }) });

test('a new chronometer counts true time across the background, without pushes', async ({ page, sandbox }) => {
  // The fake clock goes in before the page is used, so that the timers the app sets up run on it
  // and can be moved later.
  await page.clock.install();
  await signIn(page, 'manager');
  // From here the page has to learn the new state without pushes from the sandbox.
  sandbox.mutePushes();
  await openRoute(page, 'times');
  await button(page, 'Crear').click();
  await page.getByRole('textbox', { name: 'Nombre' }).fill('  Maqueta ');
  await button(page, 'Guardar').click();
  await expect(row(page, 'Maqueta')).toContainText('No se ha ejecutado aún');

  await button(page, 'Iniciar: Maqueta').click();
  // Two chronometers are already running, so starting a third asks first. Accepting stops them,
  // which the return of the start button for Entrevistas confirms.
  await expect(page.getByRole('alertdialog')).toContainText('Tienes 2 cronómetros activos');
  await button(page, 'Detenerlos').click();
  await expect(button(page, 'Iniciar: Entrevistas')).toBeVisible();
  await expect(row(page, 'Maqueta').getByRole('timer')).toBeVisible();

  // The page and the sandbox keep separate clocks, so both move by the same hour. Moving one alone
  // would make the running time on screen disagree with the time the sandbox measures.
  await page.clock.fastForward('01:00:00');
  sandbox.clock.advance(60 * MINUTE);
  // The seconds are left open because real time also passes during the test; hours and minutes
  // must match.
  await expect(row(page, 'Maqueta').getByRole('timer')).toContainText(/^01:00:\d\d/);
  // Holds back the answer until the returned function is called, which leaves time to see that the
  // button is disabled while the stop is under way.
  const answer = sandbox.holdAnswer('tiempo_usarCronometro');
  await button(page, 'Detener: Maqueta').click();
  await expect(button(page, 'Iniciar: Maqueta')).toBeDisabled();
  answer();
  await choose(page, 'Opciones: Maqueta', 'Ver intervalos');
  await expect(page.getByText(/^01:00:\d\d$/).filter({ visible: true })).toBeVisible();
});

test('a refused note keeps its text, and only that one is sent again', async ({ page, sandbox }) => {
  const SET = 'tiempo_setNotaCronometro';
  await signIn(page, 'manager');
  await openRoute(page, 'times');
  await choose(page, 'Opciones: Entrevistas', 'Hacer una anotación');
  const note = (name: string) => page.getByRole('textbox', { name });
  await note('Nota principal').fill('Tres candidatas');
  await note('Intervalo activo').fill('Segunda ronda');
  // Refuses one call, and only if it carries the note of the running interval, so the main note of
  // the same save goes through.
  sandbox.fail(SET, { times: 1, when: ({ idNota }) => idNota === '@draft@' });
  await button(page, 'Guardar').click();
  await expect(page.getByText('Fallo de prueba')).toBeVisible();
  // Save must be available again after the refusal, with the typed text still in its field.
  await expect(button(page, 'Guardar')).toBeEnabled();
  await expect(note('Intervalo activo')).toHaveValue('Segunda ronda');

  await button(page, 'Guardar').click();
  // The first save made two calls, one for each note, and the refused one counts too. Skipping
  // those two leaves the second save, which must hold a single call: the refused note, not the
  // accepted one again.
  await expect
    .poll(() => sandbox.calls(SET).slice(2))
    .toMatchObject([{ params: { idNota: '@draft@', text: 'Segunda ronda' } }]);
  await expect(button(page, 'Guardar')).toBeDisabled();
  await expect(note('Nota principal')).toHaveValue('Tres candidatas');
});

test('what is typed for a run that ends on another phone stays with that run', async ({ page, sandbox }) => {
  const SET = 'tiempo_setNotaCronometro';
  await signIn(page, 'manager');
  await openRoute(page, 'times');
  await choose(page, 'Opciones: Entrevistas', 'Hacer una anotación');
  await page.getByRole('textbox', { name: 'Intervalo activo' }).fill('Segunda ronda');
  // Reads the sandbox's own table to get the id that the other phone's call needs.
  const time = [...chronometerTable(sandbox.world).values()].find(({ nombre }) => nombre === 'Entrevistas');
  await sandbox.callAs('manager', 'tiempo_usarCronometro', { idCronometro: time?.idCronometro, stop: true });
  // Waits until the page knows that the run has ended. Saving earlier would test a note for an
  // interval still running.
  await expect(page.getByRole('textbox', { name: 'Intervalo activo' })).toHaveCount(0);
  await button(page, 'Guardar').click();
  await expect.poll(() => sandbox.calls(SET)).toHaveLength(1);
  const newest = String(time?.intervals.at(-1)?.id);
  expect(sandbox.calls(SET)[0]?.params).toMatchObject({ idNota: newest, text: 'Segunda ronda' });
});

test('an interval cannot end before it starts', async ({ page }) => {
  await signIn(page, 'manager');
  const interval = { id: 10, startedAt: '2026-03-05T09:00:00+01:00', stoppedAt: '2026-03-05T10:00:00+01:00' };
  await openRoute(page, 'timesEditInterval', { idCronometro: 1, interval });
  await page.getByRole('button', { name: /^Comienzo/ }).click();
  // Moves the start from 5 to 6 March, past the end at 10:00 on the 5th. The exact match keeps 16
  // and 26 from being pressed instead.
  await page.getByRole('dialog').getByText('6', { exact: true }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Aceptar' }).click();
  await expect(page.getByText('El fin no puede ser anterior al comienzo')).toBeVisible();
  await expect(button(page, 'Aceptar')).toBeDisabled();
});

test('an interval up to now is the same at the next press, so that it comes once', async ({ page, sandbox }) => {
  const ADD = 'tiempo_addIntervalCronometro';
  await signIn(page, 'manager');
  // Adding is refused at both presses, so the second one is a true retry of the first.
  sandbox.fail(ADD, { http: 502, error: null });
  await openRoute(page, 'timesEditInterval', { idCronometro: 1 });
  for (const presses of [1, 2]) {
    await button(page, 'Aceptar').click();
    await expect.poll(() => sandbox.calls(ADD)).toHaveLength(presses);
    // The button has to recover from the failed call before the loop presses again.
    await expect(button(page, 'Aceptar')).toBeEnabled();
  }
  const [first, next] = sandbox.calls(ADD).map(({ params }) => params);
  // The retry repeats the first end and transaction id, although "now" has moved on between the
  // presses. A fresh value in either would make it look like another interval.
  expect(next).toMatchObject({ stoppedAt: first?.stoppedAt, transactionID: first?.transactionID });
});

test("an interval's new start leaves alone the end that another phone has given it", async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  await openRoute(page, 'times');
  const time = [...chronometerTable(sandbox.world).values()].find(({ nombre }) => nombre === 'Entrevistas');
  const [interval] = time?.intervals ?? [];
  if (!time || !interval) throw new Error('The demo chronometer has no interval');
  const { idCronometro } = time;
  // These numbers are copies from before any edit, while `interval` itself is read again at the
  // end to see what the sandbox then holds.
  const { id: idInterval, startedAt, stoppedAt } = interval;
  await choose(page, 'Opciones: Entrevistas', 'Ver intervalos');
  await page.getByRole('button', { name: /^Editar: / }).click();
  await page.getByRole('button', { name: /^Comienzo/ }).click();
  await page.getByRole('dialog').getByText('1', { exact: true }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Aceptar' }).click();
  const textOf = (instant: number) => formatTime(instant, 'Europe/Madrid');
  // The other phone keeps the start and takes five minutes off the end.
  const theirs = { startedAt: textOf(startedAt), stoppedAt: textOf(stoppedAt - 5 * MINUTE) };
  await sandbox.callAs('manager', 'tiempo_editIntervalCronometro', { idCronometro, idInterval, ...theirs });
  // Accepting has to wait until the form shows the other phone's end; its last five characters are
  // enough to recognise it.
  await expect(page.getByRole('button', { name: /^Fin/ })).toHaveText(new RegExp(theirs.stoppedAt.slice(-5)));
  await button(page, 'Aceptar').click();
  // Day 1 must put the start more than a day earlier, which proves that the edit arrived. Only
  // then does the end say anything: it must still be the other phone's.
  await expect.poll(() => interval.startedAt).toBeLessThan(startedAt - DAY);
  expect(textOf(interval.stoppedAt)).toBe(theirs.stoppedAt);
});

test('a schedule warns, is postponed, and then disconnects the person', async ({ page, sandbox }) => {
  // A Monday, a quarter of an hour before the end of the office hours.
  sandbox.clock.set(new Date('2030-03-04T17:15:01+01:00'));
  await signIn(page, 'manager');
  await openRoute(page, 'schedules');
  await page.getByRole('switch', { name: 'Oficina' }).click();
  const warning = page.getByRole('dialog', { name: 'Desconexión digital', exact: true });
  await expect(warning).toContainText('Oficina (08:30 - 17:30)');
  // At 17:15:01 there are 14 minutes and 59 seconds left until 17:30, and the warning rounds them
  // up to 15.
  await expect(warning).toContainText('15 minutos');

  await button(page, 'Posponer 30 minutos').click();
  await expect.poll(() => sandbox.person('manager').desconexionDigital.pospuesta).toBe(true);
  await expect(warning).toBeHidden();
  // Postponing moves the end from 17:30 to 18:00, so the warning returns with 30 seconds left,
  // shown as 1 minute.
  sandbox.clock.set(new Date('2030-03-04T17:59:30+01:00'));
  await expect(warning).toContainText('1 minuto');

  // Takes the time to 18:01:30, beyond the postponed end.
  sandbox.clock.advance(2 * MINUTE);
  await expect(page.getByRole('alertdialog')).toContainText('Ha entrado en el modo: Desconexión digital');
  await expect(warning).toBeHidden();
  expect(sandbox.person('manager').estado.idEstadoPersona).toBe(5);
});

test('a schedule is made of days and hours, and the one in force cannot be deleted', async ({ page, sandbox }) => {
  await signIn(page, 'regular');
  await openRoute(page, 'schedules');
  await button(page, 'Crear').click();
  await page.getByRole('textbox', { name: 'Nombre' }).fill('Obra');
  await page.getByRole('button', { name: /^Días/ }).click();
  // The days are pressed out of order on purpose: both the label and the call must list them from
  // Monday, which counts as 0, giving '0,2,4'.
  for (const name of ['Viernes', 'Lunes', 'Miércoles']) await page.getByRole('checkbox', { name }).click();
  await button(page, 'Aceptar').click();
  // Days alone are not enough to save. The full-day switch supplies the hours, sent as 00:00 for
  // both start and end.
  await expect(button(page, 'Guardar')).toBeDisabled();
  await page.getByRole('switch', { name: 'Día completo' }).click();
  await button(page, 'Guardar').click();
  await expect(button(page, 'Obra')).toContainText('lun., mié., vie.');
  expect(sandbox.calls('desconexionDigital_addHorario')).toMatchObject([
    { params: { diasSemana: '0,2,4', horaInicio: '00:00', horaFin: '00:00' } },
  ]);

  await button(page, 'Siempre disponible').click();
  await button(page, 'Eliminar horario').click();
  await button(page, 'Eliminar').click();
  await expect(page.getByRole('alertdialog')).toContainText('Este horario está activo');
  // The refusal comes from the app itself: no delete call reaches the sandbox.
  expect(sandbox.calls('desconexionDigital_delHorario')).toEqual([]);
});

test("a task's chronometer leads to its task", async ({ page }) => {
  await signIn(page, 'manager');
  await openRoute(page, 'times', { idTareaOrSubtarea: '1', paginando: 0 });
  await choose(page, /^Opciones: /, 'Ver tarea');
  await expect(page.getByRole('heading', { name: 'Tarea', exact: true })).toBeVisible();
  await expect(button(page, 'Ver cronómetros')).toBeVisible();
});

test('chronometers stopped elsewhere while the socket was down stop on the home too', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  const running = page.getByLabel(/cronómetro en marcha/i);
  // Seeing the running mark first gives the later count of zero its meaning; without this, a home
  // that never showed it would pass.
  await expect(running).toBeAttached();
  sandbox.mutePushes();
  await sandbox.callAs('manager', 'tiempo_stopCronometros', {});
  // With pushes muted, the page has not been told of the stop. Losing the socket is what must make
  // it catch up.
  sandbox.dropSockets('network');
  await expect(running).toHaveCount(0);
});
