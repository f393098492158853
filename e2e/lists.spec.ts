import type { Page } from '@playwright/test';
import type { Sandbox } from '../sandbox/server';
import { stops } from '../test/walk/stops';
import { phone } from './support/browser';
import { expect, test } from './support/fixtures';
import { createWalk, walkTo } from './support/walk';

const LISTS = [
  'files',
  'folders',
  'incidences',
  'incidencesSupervisorMode',
  'timeline',
  'notifications',
  'timelineMessages',
  'search-hits',
  'times',
  'tasksPanel',
];

function stopOf(list: string) {
  const stop = stops.find(({ name }) => name === list);
  if (!stop) throw new Error(`No row is called ${list}`);
  return stop;
}

const open = (page: Page, sandbox: Sandbox, list: string) => walkTo(page, sandbox, stopOf(list));

/** The rooms for a next page that are in view: a list that still has one there has stopped too early. */
const rooms = (page: Page) =>
  page.getByTestId('next-page').evaluateAll(
    (found) =>
      found.filter((room) => {
        const { left, right, top, height } = room.getBoundingClientRect();
        return height > 0 && top < innerHeight && left < innerWidth && right > 0;
      }).length,
  );

for (const list of LISTS) {
  test(`${list} goes on until it fills the tallest screen, or ends`, async ({ newPhone, sandbox }) => {
    const page = await newPhone({ ...phone, viewport: { width: 800, height: 3000 } });
    await open(page, sandbox, list);
    await expect(page.getByTestId('next-page').or(page.getByLabel('Fin de la lista')).first()).toBeAttached();
    await expect.poll(() => rooms(page)).toBe(0);
  });
}

// Ten files a page, each 65 high. A list asks once less than its own height lies below what is in view.
for (const [width, height, pages] of [
  [360, 420, 1],
  [412, 915, 3],
] as const) {
  test(`at ${width} × ${height} the files ask for ${pages} pages, and for none in vain`, async ({
    newPhone,
    sandbox,
  }) => {
    await open(await newPhone({ ...phone, viewport: { width, height } }), sandbox, 'files');
    expect(sandbox.calls('ficheros_getFicherosDePersona')).toHaveLength(pages);
  });
}

test('where all rows fit, a failed page waits for its retry, and a reload comes to the same end', async ({
  newPhone,
  sandbox,
}) => {
  const page = await newPhone({ ...phone, viewport: { width: 800, height: 3000 } });
  const TICKETS = 'incidencias_getTickets';
  // The row's own screen is the one that meets the fault: the app's start resets the sandbox.
  await createWalk(page, sandbox).open(stopOf('incidencesSupervisorMode'), async () => {
    sandbox.fail(TICKETS, { http: 502, error: null, times: 1, when: (asked) => asked.paginacionNumero === '2' });
  });
  const asked = sandbox.calls(TICKETS).length;
  await page.getByRole('button', { name: 'Volver a intentar' }).click();
  await expect.poll(() => sandbox.calls(TICKETS).length).toBeGreaterThan(asked);
  await expect.poll(() => rooms(page)).toBe(0);

  const end = sandbox.calls(TICKETS).at(-1)?.params.paginacionNumero;
  const before = sandbox.calls(TICKETS).length;
  sandbox.dropSockets('network');
  const reread = () => sandbox.calls(TICKETS).slice(before);
  await expect.poll(() => reread().at(-1)?.params.paginacionNumero).toBe(end);
  await expect.poll(() => rooms(page)).toBe(0);
});
