/*
 * Checks that screens take in data which changed while the phone was told nothing of it, either
 * after a gap in the pushes or on the return from another screen. The tests change the sandbox
 * server from outside or rewrite its answers, then look for the new state on the screen. The list
 * tests share one scheme: a row of the walks is opened, later answers get a fresh mark behind
 * their texts, then a dropped socket or a step back follows. The mark can become visible only
 * through a request made after it was set.
 */
import type { Page } from '@playwright/test';
import type { RouteParams } from '@/core/navigation/params';
import { demoNets } from '../sandbox/features/nets/demoNets';
import type { Sandbox } from '../sandbox/server';
import { stepsTo, stops } from '../test/walk/stops';
import { expect, signIn, test } from './support/fixtures';
import { press } from './support/presses';
import { isServiceCall, openRoute, watchRequests } from './support/walk';

/** Whatever lists something, by its row in the walks. Its texts change while the phone hears nothing. */
const LISTS: Record<string, string> = {
  'what is published': 'timeline activities-six activities-person listFilesActivity calendarEventsActivity templates',
  'work and its places': 'tasks tasksPanel taskInfo workAreas workAreaBoard times-thread schedules',
  'places and persons':
    'nets groupsNet infoMembersNet inviteMembersNet organization organizationChart team switchAccount contactCardList calendar',
  'files and links': 'files groups folders links metaForms formHistory iconsFolder sessions',
  'news and tickets': 'chat membersChat timelineMessages notifications incidences incidence incidencesManageScopes',
};

/** Lists among them of which no push tells what others add. */
const READ_ON_RETURN =
  'timelineMessages notifications incidencesManageScopes tasksPanel times-thread groupsNet inviteMembersNet templates links workAreas';

/**
 * Only values under these keys get the mark, so ids, dates and other fields that the screens
 * calculate with stay as the server sent them.
 */
const TEXTS = ['nombre', 'titulo', 'title', 'asunto', 'texto', 'nombreCompleto', 'descripcion'];

/** Puts a mark behind the texts of every record that the server sends from the moment when one is given. */
async function markTexts(page: Page) {
  // The route below reads this variable at each request, so setting it changes the answers from
  // then on without a new route. While it is empty, requests go through untouched.
  let mark = '';
  await page.route('**', async (route) => {
    const request = route.request();
    if (!mark || !isServiceCall(request) || request.url().endsWith('formatParams')) return route.fallback();
    const response = await route.fetch();
    const body = await response.text();
    // A body that does not open with a brace, a list at the top included, is passed on as it came.
    if (!body.startsWith('{')) return route.fulfill({ response, body });
    // The reviver visits every depth, so records inside records are marked too: with the mark ~3~,
    // a `titulo` of "Visita" becomes "Visita ~3~". Empty texts stay empty.
    const json = JSON.parse(body, (key, value) =>
      value && typeof value === 'string' && TEXTS.includes(key) ? `${value} ${mark}` : value,
    );
    return route.fulfill({ response, json });
  });
  return (next: string) => {
    mark = next;
  };
}

/** Opens the row's screens over the home, and waits for what they load. */
async function openRow(page: Page, sandbox: Sandbox, name: string, { settle }: ReturnType<typeof watchRequests>) {
  const stop = stops.find((one) => one.name === name);
  // A misspelt name in the lists above stops the test here, before any screen is blamed for a
  // missing mark.
  if (!stop) throw new Error(`No row is called ${name}`);
  const steps = await stepsTo(stop, sandbox);
  // A row can need several screens on top of each other, so each one settles before the next
  // covers it.
  for (const { route, params } of steps) {
    await openRoute(page, route, params);
    await settle(400);
  }
  return steps.at(-1)?.params;
}

const goHome = (page: Page) =>
  page.evaluate(() => {
    // The stack is read once, before the first step back, so the number of steps is fixed: with
    // the home and two screens above it, `goBack` runs twice and the home stays.
    const { getStackRoutes, goBack } = window.quelva.navigation;
    for (const _ of getStackRoutes().slice(1)) goBack();
  });

async function reconnect(sandbox: Sandbox) {
  // Counted before the drop, so that the greeting of an earlier connection cannot pass for the new
  // one.
  const connections = sandbox.emitted('iniSocket').length;
  sandbox.dropSockets('server');
  await expect.poll(() => sandbox.emitted('iniSocket').length).toBeGreaterThan(connections);
}

test('after a gap in the pushes, intervals and switches are as another device left them', async ({ page, sandbox }) => {
  await signIn(page, 'manager');
  // From here on the screens can learn of outside changes only by reading again.
  sandbox.mutePushes();
  const requests = watchRequests(page);

  const { cronometro } = (await openRow(page, sandbox, 'timesIntervals', requests)) as RouteParams['timesIntervals'];
  // The home reads the running ones anyway.
  await sandbox.callAs('manager', 'tiempo_stopCronometros');
  const span = { startedAt: '01/02/2026 09:00:00', stoppedAt: '01/02/2026 10:00:00' };
  await sandbox.callAs('manager', 'tiempo_addIntervalCronometro', { idCronometro: cronometro.idCronometro, ...span });
  const byHand = page.getByText('Intervalo añadido manualmente');
  // Manual intervals may be there already, so the test expects one more than before rather than a
  // fixed number.
  const before = await byHand.count();
  await reconnect(sandbox);
  await expect(byHand).toHaveCount(before + 1);

  await openRow(page, sandbox, 'setupAlerts', requests);
  const option = page.getByRole('switch', { name: 'Invitación a red' });
  // Without this check, a switch that was off from the start would pass the last expectation with
  // nothing read again.
  await expect(option).toBeChecked();
  await sandbox.callAs('manager', 'personas_unsetOpcionListadoNotificaciones', { idTipoNotificaciones: 1 });
  await reconnect(sandbox);
  await expect(option).not.toBeChecked();
  requests.stop();
});

test('on the return from another screen, lists take in what is new', async ({ page, sandbox }) => {
  test.slow();
  await signIn(page, 'manager');
  // The server's data does not change in this test, only the texts of its answers, so no push can
  // announce the difference.
  const mark = await markTexts(page);
  const requests = watchRequests(page);
  for (const [index, name] of READ_ON_RETURN.split(' ').entries()) {
    await openRow(page, sandbox, name, requests);
    await openRoute(page, 'aboutApp');
    await requests.settle(400);
    // Set only after the covering screen has loaded, so the mark has to come from a read on the
    // return. Each list has its own number, so a mark left from the list before does not count.
    mark(`~${index}~`);
    await page.evaluate(() => window.quelva.navigation.goBack());
    // A soft expectation reports the failing list by its name and lets the loop go on to the
    // others.
    await expect.soft(page.getByText(`~${index}~`).filter({ visible: true }).first(), name).toBeVisible();
    await goHome(page);
  }
  requests.stop();
  await page.unrouteAll({ behavior: 'ignoreErrors' });
});

test('a net’s panel has a group that was just made elsewhere, and a deleted comment no events', async ({
  page,
  sandbox,
}) => {
  await signIn(page, 'manager');
  const idRed = demoNets.lake;
  await openRoute(page, 'timeline', { net: { idRed } });
  // The timeline is loaded before the group exists, so the panel cannot have the group from that
  // first read.
  await expect(page.getByTestId(/^activity-/).first()).toBeVisible();
  const settings = { nombre: 'Recién creado', descripcion: '', color: '#999', idTipoGrupo: 1, idPersonaCreador: 1 };
  await sandbox.callAs('manager', 'grupos_addGrupo', {
    ...settings,
    idRed,
    idPrivacidad: 1,
    tareasPublicasPorDefecto: 1,
  });
  await press(page, 'Panel lateral');
  await expect(page.getByRole('checkbox', { name: 'Recién creado' })).toBeVisible();
  await page.keyboard.press('Escape');

  const id = await page
    .getByTestId(/^activity-/)
    .first()
    .getAttribute('data-testid');
  // The test id holds the number behind the dash: "activity-12" gives 12.
  const activity = { idActividad: Number(id?.split('-')[1]) };
  // The params still carry an event, yet the screen has to say that there are none.
  const eventos = [{ idEvento: '1', idCalendario: '1', titulo: 'Visita' }];
  await openRoute(page, 'calendarEventsActivity', {
    activity,
    comment: { idComentario: '0', eventos },
  });
  await expect(page.getByText('No hay eventos')).toBeVisible();
});

for (const [subject, names] of Object.entries(LISTS)) {
  test(`after a gap in the pushes these are read again: ${subject}`, async ({ page, sandbox }) => {
    test.slow();
    await signIn(page, 'manager');
    sandbox.mutePushes();
    const mark = await markTexts(page);
    const requests = watchRequests(page);
    for (const [index, name] of names.split(' ').entries()) {
      await openRow(page, sandbox, name, requests);
      // Here the list stays open while the mark is set, and the new connection is what has to make
      // it read again.
      mark(`~${index}~`);
      await reconnect(sandbox);
      await expect.soft(page.getByText(`~${index}~`).filter({ visible: true }).first(), name).toBeVisible();
      await goHome(page);
    }
    requests.stop();
    await page.unrouteAll({ behavior: 'ignoreErrors' });
  });
}
