/*
 * Drives the activity timeline and single threads in a browser page against a sandbox server, and
 * checks both what the page shows and which service calls the sandbox has recorded. Tests of the
 * list begin with openTimeline and most tests of one thread with openThread; both sign in first,
 * and cards are then found by activity id. Where a race matters, a test holds an answer by its
 * service name, acts on the page meanwhile and then releases it, so the order of those lines is
 * the test itself. Demo data that has to differ is changed in sandbox.world before the sign-in, so
 * that the page reads it from the start.
 */
import type { Page } from '@playwright/test';
import { demoActivities } from '../sandbox/features/activities/demoActivities';
import { activityById } from '../sandbox/features/activities/model';
import { publishActivity } from '../sandbox/features/activities/publish';
import { DEMO_NET_PASSWORD, demoNets } from '../sandbox/features/nets/demoNets';
import { card, scrollCards } from './support/activities';
import { expect, signIn, test } from './support/fixtures';
import { button, field } from './support/locators';
import { chooseAction, pick, typePassword } from './support/nets';
import { answerAlert, select } from './support/presses';
import { openRoute, watchRequests } from './support/walk';

/**
 * Holding, cutting and counting all go by this name, so they must concern the same call.
 */
const HISTORY = 'actividades_getActividadesDePersonaRedGrupo';

/**
 * The wait for a known card at the end means that callers act on a list that has loaded, not on
 * one still on its way.
 */
async function openTimeline(page: Page) {
  await signIn(page, 'regular');
  await page.getByRole('button', { name: /^Timeline \(\d+\)/ }).click();
  await expect(card(page, demoActivities.two)).toBeVisible();
}

/**
 * The returned locator is looked up anew at each use, so a test can keep it while the card is
 * redrawn. Nothing waits for the card here; the first action on it does.
 */
async function openThread(page: Page, idActivity: number) {
  await signIn(page, 'regular');
  await openRoute(page, 'activities', { idActivity });
  return card(page, idActivity);
}

/**
 * Callers anchor the pattern at its start, which lets a label go on after the name and keeps
 * `/^Urgente/` from also matching "Muy urgente".
 */
async function chooseCategory(page: Page, name: RegExp) {
  await button(page, 'Panel lateral').click();
  await page.getByRole('complementary').getByLabel(name).click();
}

/**
 * Each try scrolls first and asks afterwards, so the list moves at least once even if the
 * condition already holds. A count of 0 or a false keeps it going, a count of 1 or more ends it,
 * and after 30 seconds without success the test fails.
 */
const scrollUntil = (page: Page, reached: () => Promise<unknown> | unknown) =>
  expect.poll(() => scrollCards(page, 4000).then(reached), { intervals: [100], timeout: 30_000 }).toBeTruthy();

test('a late page of another category stays out, and the history pages on after a failure', async ({
  page,
  sandbox,
}) => {
  await openTimeline(page);
  const release = sandbox.holdAnswer(HISTORY);
  await chooseCategory(page, /^Historial/);
  // The request has to be under way before the category changes. Otherwise no late answer would
  // exist for the release below to deliver.
  await expect.poll(() => sandbox.calls(HISTORY)).toHaveLength(1);
  await chooseCategory(page, /^Urgente/);
  await expect(card(page, demoActivities.six)).toBeVisible();
  release();

  // The first page has no offset or a zero one: `Number(undefined)` is NaN and `Number('0')` is 0,
  // both falsy, so it passes. An offset such as '120' is truthy, and the failure strikes that page
  // once, which lets the retry succeed.
  sandbox.cut(HISTORY, { when: ({ idActividadOffset }) => !!Number(idActividadOffset), times: 1 });
  // The mark for the end of the list comes first, so that the absence of the card is judged on a
  // list that is complete.
  await expect(page.getByRole('img', { name: 'Fin de la lista' })).toBeAttached();
  await expect(card(page, demoActivities.none)).toHaveCount(0);
  await chooseCategory(page, /^Historial/);
  await scrollUntil(page, () => button(page, 'Volver a intentar').isVisible());
  await button(page, 'Volver a intentar').click();
  await scrollUntil(page, () => card(page, demoActivities.rated).count());
});

test('a covered timeline asks for no page, and one that is read again unfolds its comments', async ({
  page,
  sandbox,
}) => {
  await openTimeline(page);
  // The first page is let through and later ones are held, so the timeline gets covered while its
  // second page is still pending.
  const release = sandbox.holdAnswer(HISTORY, { when: ({ idActividadOffset }) => !!Number(idActividadOffset) });
  await chooseCategory(page, /^Historial/);
  const pages = () => sandbox.calls(HISTORY).length;
  await scrollUntil(page, () => pages() === 2);
  await openRoute(page, 'links');
  // Watching starts before the release, so that a request set off by the late answer is noticed
  // too. The count then has to stay at 2: the first page and the one that was held.
  const { settle, stop } = watchRequests(page);
  release();
  await settle(400);
  stop();
  expect(pages()).toBe(2);

  await button(page, 'Volver').click();
  // Without a `when`, the first page is held as well. The comments must therefore unfold while the
  // new reading still waits for its answer, which is released only after that check.
  const answer = sandbox.holdAnswer(HISTORY);
  // Taken before the sockets drop, since the reconnection is what makes the count grow.
  const before = pages();
  sandbox.dropSockets('server');
  await expect.poll(pages).toBeGreaterThan(before);
  await page.getByText('Desvelar comentarios').first().click();
  await expect(page.getByText('Ocultar comentarios')).toBeVisible();
  answer();
});

test('a search pages through its hits, and filters go with the category', async ({ page, sandbox }) => {
  await openTimeline(page);
  await page.getByRole('searchbox').fill('teja');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('heading', { name: /Pedido de teja/ }).first()).toBeVisible();
  await page.getByRole('button', { name: 'Borrar la búsqueda' }).click();
  await expect(card(page, demoActivities.two)).toBeVisible();
  // Words this common bring enough hits for a second page, which shows as a call whose `from` is
  // above 0; first pages, with 0, do not count.
  await page.getByRole('searchbox').fill('de la');
  await page.keyboard.press('Enter');
  await scrollUntil(page, () =>
    sandbox.calls('busquedas_buscarEnRedGrupo').some(({ params }) => Number(params.from) > 0),
  );

  // The comparator "Anterior a" reaches the service as `maxFechaHasta`. The last call is the one
  // examined, because those made before the filter was applied lack that parameter.
  await chooseAction(page, 'Añadir filtros');
  await select(page, 'Filtro', 'Fecha última novedad');
  await expect(button(page, 'Comparador: Anterior a')).toBeVisible();
  await pick(page, 'Añadir');
  await pick(page, 'Aplicar');
  await expect(page.getByText('Filtros activos')).toBeVisible();
  await expect
    .poll(() => sandbox.calls('actividades_getActividadDePersonaQuelvaHoy').at(-1)?.params)
    .toHaveProperty('maxFechaHasta');
});

test('a thread is read, flagged, taken on and annotated, without pushes', async ({ page, sandbox }) => {
  // Muted before the sign-in, so what changes on the card below cannot come from a push and has to
  // follow from the page's own calls.
  sandbox.mutePushes();
  const six = await openThread(page, demoActivities.six);
  await button(six, 'Leer más').click();
  await expect(six).toContainText('pedir ofertas');
  await page.getByText('Desvelar comentarios (4)').click();
  await expect(page.getByText('#1', { exact: true })).toBeVisible();
  await button(page, 'Ocultar comentarios').click();

  await button(six, 'Opciones').click();
  await pick(page, 'Marcar hilo como leído');
  await expect(page.getByRole('checkbox', { name: /^Nuevo/, checked: true })).toHaveCount(2);
  await button(six, 'Banderas').click();
  await pick(page, 'Bandera muy urgente');
  // Computed colours are reported as `rgb()`, so the flag's colour is compared in that form and
  // not as a hex value.
  await expect(button(six, 'Casa del Lago › Proyecto básico')).toHaveCSS('background-color', 'rgb(231, 76, 60)');
  await button(six, 'Opciones').click();
  await pick(page, '¡Yo me encargo!');
  await answerAlert(page, 'Funciona como un testigo', '¡Yo me encargo!');
  await expect(six.getByRole('img', { name: /Yo me encargo! Diego/ })).toBeVisible();

  await button(six, 'Nota interna').click();
  await field(page, 'Nota interna').fill('Pizarra');
  await button(page, 'Volver').click();
  await answerAlert(page, '¿Desea guardar los cambios?', 'Guardar');
  // Opening the note again shows that the text was kept, not merely left standing in the field.
  await button(six, 'Nota interna').click();
  await expect(field(page, 'Nota interna')).toHaveValue('Pizarra');
  // Emptying a note takes two answers, one to save the change and one to confirm the removal.
  // Afterwards the field opens blank and there is no button to delete a note.
  await field(page, 'Nota interna').fill('');
  await button(page, 'Volver').click();
  await answerAlert(page, '¿Desea guardar los cambios?', 'Guardar');
  await answerAlert(page, 'Eliminar nota');
  await button(six, 'Nota interna').click();
  await expect(field(page, 'Nota interna')).toHaveValue('');
  await expect(button(page, 'Eliminar nota')).toHaveCount(0);
});

test('a refused tag leaves the editor again, and one is removed by two presses', async ({ page, sandbox }) => {
  await button(await openThread(page, demoActivities.six), 'Opciones').click();
  await pick(page, 'Etiquetas');
  sandbox.fail('tags_addTag', { error: 'Etiqueta reservada' });
  // Real key presses are needed, because the semicolon is what hands the tag in. It is not part of
  // the tag, so the refused text returns to the field as "zinc".
  await field(page, 'Seleccionar etiquetas').pressSequentially('zinc;');
  await expect(page.getByText('Etiqueta reservada')).toBeVisible();
  await expect(button(page, 'zinc')).toHaveCount(0);
  await expect(field(page, 'Seleccionar etiquetas')).toHaveValue('zinc');
  // The first press does not remove the tag but turns its button into "Eliminar: urgente"; the
  // second one sends the call.
  await pick(page, 'urgente');
  await pick(page, 'Eliminar: urgente');
  await expect.poll(() => sandbox.calls('tags_delTag')[0]?.params.tag).toBe('urgente');
});

test('a tag outlives an editor that is opened again before it is saved', async ({ page, sandbox }) => {
  const six = await openThread(page, demoActivities.six);
  // It starts from the card's menu, so an editor that is open must be closed before this is called
  // again.
  async function openTags() {
    await button(six, 'Opciones').click();
    await pick(page, 'Etiquetas');
  }
  const close = () => button(page, 'Cerrar').click();
  await openTags();
  // Held across closing and reopening, so the second editor must show the tag before the server
  // has confirmed it. The third opening checks that it is still there after the answer.
  const release = sandbox.holdAnswer('tags_addTag');
  await field(page, 'Seleccionar etiquetas').pressSequentially('zinc;');
  await close();
  await openTags();
  await expect(button(page, 'zinc')).toBeVisible();
  release();
  await close();
  await openTags();
  await expect(button(page, 'zinc')).toBeVisible();
});

test('one encrypted activity opens with its password, and stays open after a change', async ({ page }) => {
  const locked = await openThread(page, demoActivities.encrypted);
  await button(locked, 'Ver actividad').click();
  await typePassword(page, DEMO_NET_PASSWORD);
  await expect(locked).toContainText('Oporto');
  await locked.getByRole('checkbox', { name: 'Me gusta' }).click();
  await expect(button(locked, 'Personas a las que les gusta: 1')).toBeVisible();
  // The count of likes above proves that the change has arrived, so this reads the decrypted text
  // on the card as it is after the change.
  await expect(locked).toContainText('Oporto');
});

test('a form’s PDF is published in its thread, and the form is locked', async ({ page, sandbox }) => {
  // With no earlier comments, the one found below can only be the comment that carries the PDF.
  activityById(sandbox.world, demoActivities.withForm).comments = [];
  await signIn(page, 32);
  await openRoute(page, 'activities', { idActivity: demoActivities.withForm });
  const openMenu = () => button(card(page, demoActivities.withForm), 'Formulario').click();
  await openMenu();
  await pick(page, 'Compartir PDF');
  await pick(page, 'Publicar en este mismo hilo');
  await pick(page, 'Español');
  await expect(button(page.getByTestId(/^comment-/), 'Archivos: 1')).toBeVisible();
  await openMenu();
  await pick(page, 'Bloquear');
  await answerAlert(page, 'Bloquear');
  // The menu is opened again once no progress bar is left, so that it shows the state after the
  // lock: the offer to unlock.
  await expect(page.getByRole('progressbar')).toHaveCount(0);
  await openMenu();
  await expect(button(page, 'Desbloquear')).toBeVisible();
});

test('the chevron reaches the next card past a long unfolded thread', async ({ page, sandbox }) => {
  // Both threads get the same flag, which puts them together in "Muy urgente", where the 58
  // unfolded comments of the first lie between its top and the next card.
  activityById(sandbox.world, demoActivities.sixty).flags.set(2, 3);
  activityById(sandbox.world, demoActivities.long).flags.set(2, 3);
  await openTimeline(page);
  await chooseCategory(page, /^Muy urgente/);
  await page.getByText('Desvelar comentarios (58)').click();
  await button(card(page, demoActivities.sixty), 'Siguiente actividad').click();
  await expect(card(page, demoActivities.long)).toBeInViewport({ timeout: 20_000 });
});

test('from a card a double tap likes, a file is attached and the time is measured', async ({ page }) => {
  const own = await openThread(page, demoActivities.withFiles);
  await own.getByRole('heading').dblclick();
  await expect(own.getByRole('checkbox', { name: 'Me gusta' })).toBeChecked();

  await button(own, 'Archivos: 2').click();
  await button(page, 'Adjuntar archivos').click();
  // The wait for the chooser is set up before the press, since the event fires during it and would
  // otherwise be missed.
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), pick(page, 'Documentos')]);
  await chooser.setFiles({ name: 'anexo.txt', mimeType: 'text/plain', buffer: Buffer.from('Anexo') });
  await expect(button(page, 'anexo.txt')).toBeVisible();
  await button(page, 'Volver').click();
  await expect(button(own, 'Archivos: 3')).toBeVisible();

  const stopwatch = button(own, 'Cronómetro');
  // The first press starts the measuring and turns the icon green. The second opens a menu instead
  // of stopping it, so the stop has to be picked there, after which the icon is grey.
  await stopwatch.click();
  await expect(stopwatch.locator('div')).toHaveCSS('color', 'rgb(92, 184, 92)');
  await stopwatch.click();
  await pick(page, 'Para de medir tiempo');
  await expect(stopwatch.locator('div')).toHaveCSS('color', 'rgb(153, 153, 153)');
});

test('a poll that is opened from a card knows that it has not begun', async ({ page, sandbox }) => {
  const fields = { idRed: demoNets.pendingPoll, idGrupo: 1, idPersona: 12, titulo: 'Menú', texto: '<p>¿Dónde?</p>' };
  // The poll is put straight into the sandbox's world, and the id it returns is what the route and
  // the card are opened with.
  const { idActividad } = publishActivity({ world: sandbox.world }, fields);
  await signIn(page, 'manager');
  await openRoute(page, 'activities', { idActivity: idActividad });
  await button(card(page, idActividad), 'Cena del estudio › General').click();
  await expect(page.getByText('Pendiente', { exact: true })).toBeVisible();
  await expect(button(page, 'Rellenar formulario')).toBeDisabled();
});
