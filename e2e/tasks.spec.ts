/*
 * Drives the task panel and the task detail in a browser against a sandbox that plays the server.
 * Each test signs in, opens a route, acts through visible labels and then checks the screen, the
 * calls the sandbox recorded, or both. Failures are armed on the sandbox just before the step that
 * triggers the call, so the same press can be repeated to show what survives. The panel tests
 * share two demo titles, and a card's place is read from its column number.
 */
import type { Page } from '@playwright/test';
import { demoTasks } from '../sandbox/features/tasks/demoTasks';
import { expect, signIn, test } from './support/fixtures';
import { button } from './support/locators';
import { choose, press, select } from './support/presses';
import { openRoute } from './support/walk';

/**
 * Both titles must match demo tasks that start in column 1; CLAIM is the one whose id is
 * demoTasks.needsMotive.
 */
const LONG = 'Repaso final de las viviendas';
const CLAIM = 'Resolver la reclamación del vecino';
/**
 * With a null error the app shows its general message, and times: 1 lets the second press of the
 * same button through.
 */
const GATEWAY = { http: 502, error: null, times: 1 };

/**
 * A count of 0 covers one column, so proving a move takes a second check in the target column.
 */
const card = (page: Page, state: number, title: string) =>
  page.getByTestId(`task-column-${state}`).locator(`[data-testid="task-card"][aria-label="${title}"]`);

async function openPanel(page: Page, who: 'manager' | 'regular' = 'manager') {
  await signIn(page, who);
  await openRoute(page, 'tasksPanel');
  await expect(card(page, 1, LONG)).toBeVisible();
}

/**
 * The 900 ms between press and release make this a long press, which opens the dialog of options
 * instead of the task.
 */
async function option(page: Page, task: string, name: string) {
  await button(page, task).click({ delay: 900 });
  await page.getByRole('dialog').getByRole('button', { name, exact: true }).click();
}

test('measuring time starts the task, which moves on a colleague’s panel as it happens', async ({
  page,
  newPhone,
  sandbox,
}) => {
  const colleague = await newPhone();
  // The colleague's panel must be loaded before the timer starts, or the card could arrive in
  // column 2 with the first load.
  await Promise.all([openPanel(page), openPanel(colleague, 'regular')]);
  // A phone reads what runs some seconds after its start, and asks only about what it knows.
  await expect.poll(() => sandbox.calls('tiempo_getCronometros').length).toBeGreaterThan(1);
  await button(page, LONG).click();
  await press(page, 'Medir');
  await press(page, 'Mantenerlos activos');
  await expect(button(page, 'Midiendo')).toBeVisible();
  await expect(button(page, 'Estado personal: En curso')).toBeVisible();
  // Attached is enough here: the card has to exist in column 2, even if that column is out of
  // sight.
  await expect(card(colleague, 2, LONG)).toBeAttached();
  await expect(card(colleague, 1, LONG)).toHaveCount(0);

  await choose(page, 'Estado general: En curso', 'Resuelta');
  await expect(button(page, 'Estado general: Resuelta (forzado)')).toBeVisible();
  await expect(card(colleague, 2, LONG)).toHaveCount(0);
});

test('without pushes, a motive outlives a failure, and cards are cancelled, minimised and deleted', async ({
  page,
  sandbox,
}) => {
  sandbox.mutePushes();
  await openPanel(page);
  await option(page, LONG, 'Minimizar');
  await press(page, 'Minimizar 1 semana');
  // One week comes back as 7 days in the minimised card's label, and pressing that label comes
  // before the next long press on the plain title.
  await press(page, `Minimizada (7 días): ${LONG}`);
  await option(page, LONG, 'Eliminar');
  await press(page, 'Aceptar');
  await expect(card(page, 1, LONG)).toHaveCount(0);

  await option(page, CLAIM, 'Cancelar');
  await page.getByRole('textbox').fill('Retiró la queja');
  // Armed after the motive is typed: the first send fails, and the second succeeds without
  // retyping, so the text must have been kept.
  sandbox.fail('tareas_changeEstadoTarea', GATEWAY);
  await press(page, 'Enviar');
  await expect(page.getByText('Se ha producido un error')).toBeVisible();
  await press(page, 'Enviar');
  await expect(card(page, 1, CLAIM)).toHaveCount(0);
  // The failed send is recorded too, so the last call is the one to compare.
  await expect
    .poll(() => sandbox.calls('tareas_changeEstadoTarea').at(-1)?.params)
    .toMatchObject({
      idTarea: String(demoTasks.needsMotive),
      motivacion: 'Retiró la queja',
    });
});

test('filters and tags narrow the panel, and the filter form stays when the load fails', async ({ page, sandbox }) => {
  await openPanel(page);
  await press(page, 'Tareas para mí');
  await press(page, 'Añadir filtros');
  const typed = page.getByRole('textbox', { name: 'Valor' });
  // The lookahead keeps labels that begin with "Filtros" from matching.
  await choose(page, /^Filtro(?!s)/, 'Retraso (días)');
  await typed.fill('3');
  await select(page, 'Filtro(?!s)', 'Título');
  // Going from a number filter to a text filter keeps the typed 3; for the priority below, the
  // value is picked from a list instead.
  await expect(typed).toHaveValue('3');
  await select(page, 'Filtro(?!s)', 'Prioridad');
  await select(page, 'Comparador', 'Mayor o igual que');
  await select(page, 'Valor', 'Urgente');
  await press(page, 'Añadir');
  sandbox.fail('tareas_getTareasDeIdPersona', GATEWAY);
  await press(page, 'Aplicar');
  await expect(page.getByText('Se ha producido un error')).toBeVisible();
  await press(page, 'Aplicar');
  await expect(page.getByText('Hay filtros aplicados')).toBeVisible();
  // CLAIM meets "at least urgent" and LONG does not, so one card staying and the other leaving
  // proves the filter and not an empty panel.
  await expect(card(page, 1, CLAIM)).toBeVisible();
  await expect(card(page, 1, LONG)).toHaveCount(0);

  await press(page, 'Tareas para mí');
  await press(page, 'Seleccionar etiquetas');
  await page.getByRole('checkbox', { name: 'planos' }).click();
  await press(page, 'Aplicar');
  await expect(card(page, 1, CLAIM)).toHaveCount(0);
  await expect(card(page, 1, 'Entregar el proyecto de ejecución')).toBeVisible();
});

test('in the detail, a refused state and a refused tick go back', async ({ page, sandbox }) => {
  await openPanel(page);
  await button(page, LONG).click();
  // An error with its own text is shown word for word, unlike the null one in GATEWAY.
  sandbox.fail('tareas_changeEstadoTarea', { error: 'No puede cambiarla' });
  await choose(page, 'Estado personal: Pendiente', 'Resuelta');
  await expect(page.getByText('No puede cambiarla')).toBeVisible();
  await expect(button(page, 'Estado personal: Pendiente')).toBeVisible();

  const ticked = page.getByRole('checkbox', { checked: true });
  const unticked = page.getByRole('checkbox', { checked: false, disabled: false }).first();
  // count() does not wait, so the checklist must be on screen before the ticked boxes are counted.
  await unticked.waitFor();
  const before = await ticked.count();
  sandbox.fail('tareas_checkOpcionAChecklist', { error: 'No puede marcarlo' });
  await unticked.click();
  await expect(page.getByText('No puede marcarlo')).toBeVisible();
  // The total is compared because the unticked locator is resolved anew on each use and would skip
  // to another box if the tick had stayed.
  await expect(ticked).toHaveCount(before);
});

test('a task that the home knows only in part is asked for again after a failure, and a gone one says so', async ({
  page,
  sandbox,
}) => {
  await signIn(page, 'manager');
  const titulo = 'Revisar los planos';
  sandbox.fail('tareas_getTareas', GATEWAY);
  // The route carries just an id and a title, so the title shows despite the failed load, while
  // the public mark needs the retry.
  await openRoute(page, 'taskInfo', { task: { idTarea: String(demoTasks.rich), titulo } });
  await expect(page.getByText(titulo)).toBeVisible();
  await press(page, 'Volver a intentar');
  await expect(page.getByText('Tarea pública')).toBeVisible();
  await openRoute(page, 'taskInfo', { task: { idTarea: '99999', titulo } });
  await expect(page.getByText(/ya no existe/)).toBeVisible();
});
