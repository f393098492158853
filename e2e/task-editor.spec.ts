/*
 * Tests the task editor end to end: its form, checklist, discussion and files. Each test signs in,
 * pushes the editor's route over the home and works it by its visible labels; many then look into
 * the sandbox's tasks to see what was really stored. Failures, held answers and muted pushes are
 * switched on in the middle of a test, so their place among the steps matters: a failing read set
 * before the task opens would keep it from opening.
 */
import type { Page } from '@playwright/test';
import { demoTasks } from '../sandbox/features/tasks/demoTasks';
import { allTasks } from '../sandbox/features/tasks/model';
import type { Sandbox } from '../sandbox/server';
import { pickDocuments } from './support/files';
import { expect, signIn, test } from './support/fixtures';
import { field } from './support/locators';
import { alertWith } from './support/login';
import { choose, press, select } from './support/presses';
import { openRoute } from './support/walk';

const tab = (page: Page, name: string) => page.getByRole('tab', { name }).last().click();
const stored = (sandbox: Sandbox, id: number) => allTasks(sandbox.world).get(id);
/**
 * The tasks come in the order in which they were added, so the last one is the newest.
 */
const lastTask = (sandbox: Sandbox) => [...allTasks(sandbox.world).values()].at(-1);

/**
 * Hands over nothing but the id, so the title has to come from the service. Once the field is no
 * longer empty the task has been read, and typing cannot be overwritten by its arrival. A task
 * without a title would wait here until the timeout.
 */
async function openTask(page: Page, id: number) {
  await openRoute(page, 'newTask', { task: { idTarea: String(id) } });
  await expect(field(page, 'Tarea')).not.toHaveValue('');
}

test('a task is made from a template, and a failed send keeps the form', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  await openRoute(page, 'newTask');
  await choose(page, /^Red: /, 'Casa del Lago');
  await choose(page, /^Grupo: /, 'Estructura');
  // A net and a group alone are not enough to send the form.
  await expect(page.getByRole('button', { name: 'Enviar' })).toBeDisabled();
  await press(page, /^Aplicar una plantilla/);
  await press(page, /^Entrega de planos\[/);
  await expect(field(page, 'Tarea')).toHaveValue('Entrega de planos');
  await field(page, 'Tarea').fill('Entrega al ayuntamiento');

  // Fails a single call: the first press shows the error, and the second sends the same form
  // without anything being typed again.
  sandbox.fail('tareas_addTarea', { times: 1 });
  await press(page, 'Enviar');
  await expect(page.getByText('Fallo de prueba')).toBeVisible();
  await press(page, 'Enviar');
  await alertWith(page, 'Tarea creada correctamente').getByRole('button', { name: 'Ver tarea' }).click();
  await expect(page.getByText('Entrega al ayuntamiento')).toBeVisible();
  // The title is the one typed over the template's. Priority, assignments and checklist were never
  // touched by hand, and of the two lists only the length is compared.
  expect(lastTask(sandbox)).toMatchObject({
    titulo: 'Entrega al ayuntamiento',
    idPrioridad: 4,
    assignments: { length: 2 },
    checklist: { length: 3 },
  });
});

test('two people change different fields at once, and neither change is lost', async ({ page, newPhone, sandbox }) => {
  await signIn(page, 'manager');
  await openTask(page, demoTasks.rich);
  // Stays unsaved while the other phone changes the priority, so this form holds a change of its
  // own when the colleague's arrives.
  await field(page, 'Tarea').fill('Entregar el proyecto básico');

  const other = await newPhone();
  await signIn(other, 'regular');
  await openTask(other, demoTasks.rich);
  await select(other, 'Prioridad', '1: Mínima');
  await press(other, 'Actualizar');

  // The new priority shows up in the open form without a reload.
  await expect(page.getByRole('button', { name: 'Prioridad: 1: Mínima' })).toBeVisible();
  // The unsaved title brings up a question on leaving. Choosing to stay must keep the form whole,
  // as the update that follows still has to send that title.
  await press(page, 'Volver');
  await press(page, 'Seguir editando');
  await press(page, 'Actualizar');
  await expect(page.getByText('Tarea actualizada correctamente')).toBeVisible();
  expect(stored(sandbox, demoTasks.rich)).toMatchObject({ titulo: 'Entregar el proyecto básico', idPrioridad: 1 });
});

test('a saved title stands while the task cannot be read again, and can be put back', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  sandbox.mutePushes();
  await openTask(page, demoTasks.rich);
  const title = field(page, 'Tarea');
  const former = await title.inputValue();
  // Set without `times`, unlike the failures that hit once, and only after the task has opened.
  // From here on the title on show cannot come from a new reading.
  sandbox.fail('tareas_getTareas');
  await title.fill('Cubrir aguas');
  await press(page, 'Actualizar');
  await expect(page.getByText('Tarea actualizada correctamente')).toBeVisible();
  await tab(page, 'Checklist');
  // This is the sandbox's own record, and the poll below looks at the same object until the tick
  // reaches it.
  const item = stored(sandbox, demoTasks.rich)?.checklist.find(({ checked, eliminada }) => !checked && !eliminada);
  await page.getByRole('checkbox', { name: item?.texto }).click();
  await expect.poll(() => item?.checked).toBe(true);
  // Coming back to the first tab must show the saved title, not the one read at the opening.
  await tab(page, 'Detalles');
  await expect(title).toHaveValue('Cubrir aguas');
  // A form that still compared itself with the task as first read would find no change here and
  // send nothing. The poll for the stored title rules that out.
  await title.fill(former);
  await press(page, 'Actualizar');
  await expect.poll(() => stored(sandbox, demoTasks.rich)?.titulo).toBe(former);
});

test('without pushes a checklist takes items and quick ticks, and an item becomes a task', async ({
  page,
  sandbox,
}) => {
  await signIn(page, 'manager');
  sandbox.mutePushes();
  sandbox.shortenLists();
  await openTask(page, demoTasks.seven);
  await tab(page, 'Checklist');
  const input = field(page, 'Añadir un objetivo...');
  const publish = () => page.getByRole('button', { name: 'Publicar' }).first().click();
  for (const text of ['Avisar', 'Llevar cascos']) {
    await input.fill(text);
    await publish();
    // The field empties once the item has been taken, so the next text is not typed over one that
    // is still being sent.
    await expect(input).toHaveValue('');
  }
  await choose(page, 'Opciones: Llevar cascos', 'Añadir aquí un nuevo objetivo');
  await expect(page.getByText('Insertar antes de: Llevar cascos')).toBeVisible();
  await input.fill('Pedir llaves');
  await publish();
  await expect(input).toHaveValue('');

  // The second tick does not wait for the first to be stored, and both have to hold.
  await page.getByRole('checkbox', { name: 'Avisar' }).click();
  await page.getByRole('checkbox', { name: 'Llevar cascos' }).click();
  // Reads the list in its stored order without the removed items. `filter` makes a new array, so
  // sorting it leaves the sandbox's own list as it was.
  const items = () =>
    stored(sandbox, demoTasks.seven)
      ?.checklist.filter(({ eliminada }) => !eliminada)
      .sort((a, b) => a.orden - b.orden)
      .map(({ texto, checked }) => `${texto}${checked ? ' ✓' : ''}`);
  // "Pedir llaves" was added last but inserted before "Llevar cascos", so it stands second of
  // three.
  await expect.poll(items).toEqual(['Avisar ✓', 'Pedir llaves', 'Llevar cascos ✓']);
  await choose(page, 'Opciones', 'Mover completados al inicio');
  // The two ticked items move up and keep their order between them, which leaves "Pedir llaves" at
  // the end.
  await expect.poll(items).toEqual(['Avisar ✓', 'Llevar cascos ✓', 'Pedir llaves']);

  await choose(page, 'Opciones: Pedir llaves', 'Convertir en nueva tarea');
  await expect(page.getByRole('button', { name: 'Enviar' })).toBeVisible();
  await press(page, 'Cambiar');
  await page.getByRole('dialog').getByRole('checkbox').first().click();
  await press(page, 'Aceptar');
  await press(page, 'Enviar');
  await alertWith(page, 'Tarea creada').getByRole('button', { name: 'Volver' }).click();
  // Two of the three items were ticked; the full percentage shows that the converted one no longer
  // counts as pending.
  await expect(page.getByText('100%')).toBeVisible();
  expect(lastTask(sandbox)?.titulo).toBe('Pedir llaves');
});

test('a follow-up with a mention and a file survives a 502, and its file can be removed', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  await openTask(page, demoTasks.rich);
  await tab(page, 'Discusión');
  const input = field(page, 'Dejar un comentario');
  await input.fill('Mira esto ');
  // An edit borrows the input of the new follow-up, so the text of #2 takes the place of the
  // draft. Answering #5 instead ends the edit and has to bring the draft back.
  await choose(page, 'Opciones: #2', 'Editar');
  await expect(input).not.toHaveValue('Mira esto ');
  await choose(page, 'Opciones: #5', 'Responder');
  await expect(page.getByText('En respuesta a #5')).toBeVisible();
  await expect(input).toHaveValue('Mira esto ');
  // The mention has to land after the restored text, wherever the caret was left. The "@" is then
  // typed as a key, since `fill` would replace the whole text.
  await input.press('End');
  await input.pressSequentially('@');
  await page.getByRole('group', { name: 'Menciones' }).getByRole('button').last().click();
  await page.getByRole('button', { name: 'Adjuntar archivos' }).first().click();
  await pickDocuments(page, { 'cotas.txt': '3,20 m' });
  await expect(page.getByText('1 archivo adjunto')).toBeVisible();

  // With no error from the service itself, the app falls back on its general message instead of
  // the "Fallo de prueba" seen in the other failures.
  sandbox.fail('tareas_addSeguimientoTarea', { http: 502, error: null, times: 1 });
  await press(page, 'Publicar');
  await expect(page.getByText('Se ha producido un error')).toBeVisible();
  await press(page, 'Publicar');
  await expect(input).toHaveValue('');
  await expect(page.getByText('Responde a #5')).toBeVisible();
  // The mention travels twice, as a tag inside the text and in a list of its own. Nothing was
  // typed after it, so the last space came in with the mention.
  expect(sandbox.calls('tareas_addSeguimientoTarea').at(-1)?.params).toMatchObject({
    texto: 'Mira esto <mencion>2</mencion> ',
    idsPersonasMencionadas: '2:1',
  });

  await tab(page, 'Archivos');
  const bin = page.getByRole('button', { name: 'Eliminar: cotas.txt' });
  // Removing a file goes through the same call as publishing a follow-up, so that is the one to
  // fail.
  sandbox.fail('tareas_addSeguimientoTarea', { times: 1 });
  await choose(page, 'Eliminar: cotas.txt', 'Eliminar');
  await expect(page.getByText('Fallo de prueba')).toBeVisible();
  await choose(page, 'Eliminar: cotas.txt', 'Eliminar');
  await expect(bin).toBeHidden();
  await tab(page, 'Discusión');
  // The follow-up stays in the discussion, with a note where its file was.
  await expect(page.getByText('cotas.txt (Fichero eliminado)')).toBeVisible();
});

test('who may only read a task is offered no answer to its follow-ups', async ({ page }) => {
  await signIn(page, 'readOnly');
  await openTask(page, demoTasks.rich);
  await tab(page, 'Discusión');
  // Has to come first: a count of zero would also hold while the follow-ups are still loading.
  await expect(page.getByText('Ya tengo la primera versión.')).toBeVisible();
  await expect(page.getByRole('button', { name: /^Opciones: #/ })).toHaveCount(0);
});

test('files attached to a new follow-up stay out of an edit that comes between', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  await openTask(page, demoTasks.rich);
  await tab(page, 'Discusión');
  const input = field(page, 'Dejar un comentario');
  await page.getByRole('button', { name: 'Adjuntar archivos' }).first().click();
  await pickDocuments(page, { 'cotas.txt': '3,20 m' });
  await expect(page.getByText('1 archivo adjunto')).toBeVisible();
  await choose(page, 'Opciones: #2', 'Editar');
  // The attachment belongs to the new follow-up, so it is put aside during the edit and comes back
  // after it.
  await expect(page.getByText('1 archivo adjunto')).toBeHidden();
  await input.fill('Corregido');
  await press(page, 'Publicar');
  await expect(input).toHaveValue('');
  await expect(page.getByText('1 archivo adjunto')).toBeVisible();
  // Searching the whole call as text finds the file's name at any depth of the parameters.
  expect(JSON.stringify(sandbox.calls('tareas_editSeguimientoTarea')[0]?.params)).not.toContain('cotas.txt');
});

test('an answer outlives an edit that is cancelled while it is being saved', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  await openTask(page, demoTasks.rich);
  await tab(page, 'Discusión');
  const input = field(page, 'Dejar un comentario');
  await choose(page, 'Opciones: #5', 'Responder');
  await input.fill('Mañana lo miro');
  await choose(page, 'Opciones: #2', 'Editar');
  await expect(input).not.toHaveValue('Mañana lo miro');
  await input.fill('Corregido');
  // Holds back the answer to the edit until `release` is called, so that the cancelling surely
  // falls while it is being saved.
  const release = sandbox.holdAnswer('tareas_editSeguimientoTarea');
  await press(page, 'Publicar');
  await press(page, /^Cancelar: Editando/);
  await expect(input).toHaveValue('Mañana lo miro');
  release();
  // The edit was saved although it was cancelled on the screen. Its late answer must not empty the
  // input, which by now holds the reply to #5 again.
  await expect(page.getByText('Corregido')).toBeVisible();
  await expect(input).toHaveValue('Mañana lo miro');
  await expect(page.getByText('En respuesta a #5')).toBeVisible();
});

test('what is typed in a task outlives its closing by a colleague, and the sending of something else', async ({
  page,
  sandbox,
}) => {
  await signIn(page, 'manager');
  await openTask(page, demoTasks.long);
  await tab(page, 'Checklist');
  const input = field(page, 'Añadir un objetivo...');
  // The first two items are taken by the labels they carry, so the test does not depend on their
  // texts.
  const names = await page
    .getByRole('button', { name: /^Opciones: / })
    .evaluateAll((all) => all.map((one) => one.ariaLabel));
  const [first = '', second = ''] = names.map((name) => name ?? '');
  const release = sandbox.holdAnswer('tareas_editOpcionAChecklist', { times: 1 });
  await choose(page, first, 'Editar');
  // Waits for the item's own text to arrive in the input, which could otherwise overwrite what is
  // typed next.
  await expect(input).toHaveValue(/./);
  await input.fill('Primero');
  await page.getByRole('button', { name: 'Publicar' }).first().click();
  await choose(page, second, 'Editar');
  await expect(input).not.toHaveValue('Primero');
  await input.fill('Segundo');
  // The answer for the first item comes in while the second is being edited, and must leave the
  // second text alone.
  release();
  await expect(page.getByRole('checkbox', { name: 'Primero' })).toBeVisible();
  await expect(input).toHaveValue('Segundo');

  // Goes straight to the service, past the page, as a change made on another device would.
  await sandbox.callAs('manager', 'tareas_changeEstadoTarea', {
    version: 4,
    idTarea: demoTasks.long,
    idNuevoEstado: 5,
  });
  await expect(page.getByText('Ya no se puede escribir en esta tarea')).toBeVisible();
  // The text stays to be read or copied, though it can no longer be published.
  await expect(input).toHaveValue('Segundo');
  await expect(page.getByRole('button', { name: 'Publicar' }).first()).toBeDisabled();
});

test('the drawer deletes a task, and its screen closes without asking about the form', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  await openTask(page, demoTasks.subtask);
  // An unsaved title, which would bring up the question on an ordinary way out.
  await field(page, 'Tarea').fill('Ya no hace falta');
  await press(page, 'Panel lateral');
  await choose(page, 'Eliminar', 'Aceptar');
  await expect(field(page, 'Tarea')).toBeHidden();
  // A deleted task stays among the stored ones and only changes its state.
  expect(stored(sandbox, demoTasks.subtask)?.idEstado).toBe(6);
});

test('a file or a tag alone is worth the question before leaving', async ({ page }) => {
  await signIn(page, 'manager');
  await openTask(page, demoTasks.rich);
  await tab(page, 'Discusión');
  await page.getByRole('button', { name: 'Adjuntar archivos' }).first().click();
  await pickDocuments(page, { 'cotas.txt': '3,20 m' });
  await expect(page.getByText('1 archivo adjunto')).toBeVisible();
  // `choose` needs a dialog to take its option from, so this step fails if the screen closes
  // without asking.
  await choose(page, 'Volver', 'Descartar');

  await openRoute(page, 'newTask');
  await choose(page, /^Red: /, 'Casa del Lago');
  await choose(page, /^Grupo: /, 'Estructura');
  await press(page, 'Etiquetas');
  await page.getByRole('textbox', { name: 'Seleccionar etiquetas' }).pressSequentially('ribera,');
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /^(Aceptar|Cerrar)$/ })
    .last()
    .click();
  await choose(page, 'Volver', 'Descartar');
});
