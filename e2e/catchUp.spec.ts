import type { Page } from '@playwright/test';
import { stepsTo, stops } from '../test/walk/stops';
import { expect, signIn, test } from './support/fixtures';
import { isServiceCall, openRoute, watchRequests } from './support/walk';

/** Whatever lists something, by its row in the walks. Its texts change while the phone hears nothing. */
const LISTS: Record<string, string> = {
  'what is published': 'timeline activities-six activities-person listFilesActivity calendarEventsActivity templates',
  'work and its places': 'tasks tasksPanel taskInfo workAreas workAreaBoard times-thread schedules',
  'places and persons': 'nets groupsNet infoMembersNet inviteMembersNet organization team contactCardList calendar',
  'files and links': 'files groups folders links metaForms formHistory iconsFolder sessions',
  'news and tickets': 'chat membersChat timelineMessages notifications incidences incidence incidencesManageScopes',
};

const TEXTS = ['nombre', 'titulo', 'title', 'asunto', 'texto', 'nombreCompleto', 'descripcion'];

/** Puts a mark behind the texts of every record that the server sends from the moment when one is given. */
async function markTexts(page: Page) {
  let mark = '';
  await page.route('**', async (route) => {
    const request = route.request();
    if (!mark || !isServiceCall(request) || request.url().endsWith('formatParams')) return route.fallback();
    const response = await route.fetch();
    const body = await response.text();
    if (!body.startsWith('{')) return route.fulfill({ response, body });
    const json = JSON.parse(body, (key, value) =>
      value && typeof value === 'string' && TEXTS.includes(key) ? `${value} ${mark}` : value,
    );
    return route.fulfill({ response, json });
  });
  return (next: string) => {
    mark = next;
  };
}

for (const [subject, names] of Object.entries(LISTS)) {
  test(`after a gap in the pushes these are read again: ${subject}`, async ({ page, sandbox }) => {
    test.slow();
    await signIn(page, 'manager');
    sandbox.mutePushes();
    const mark = await markTexts(page);
    const requests = watchRequests(page);
    for (const [index, name] of names.split(' ').entries()) {
      const stop = stops.find((one) => one.name === name);
      if (!stop) throw new Error(`No row is called ${name}`);
      for (const { route, params } of await stepsTo(stop, sandbox)) {
        await openRoute(page, route, params);
        await requests.settle(400);
      }
      const connections = sandbox.emitted('iniSocket').length;
      mark(`~${index}~`);
      sandbox.dropSockets('server');
      await expect.poll(() => sandbox.emitted('iniSocket').length).toBeGreaterThan(connections);
      await expect.soft(page.getByText(`~${index}~`).filter({ visible: true }).first(), name).toBeVisible();
      await page.evaluate(() => {
        const { getStackRoutes, goBack } = window.quelva.navigation;
        for (const _ of getStackRoutes().slice(1)) goBack();
      });
    }
    requests.stop();
    await page.unrouteAll({ behavior: 'ignoreErrors' });
  });
}
