import type { Page } from '@playwright/test';
import { storeSession } from '../../e2e/support/session';
import { openRoute } from '../../e2e/support/walk';
import { DAY } from '../../sandbox/core/clock';
import { accounts } from '../../sandbox/directory/accounts';
import { growAgenda } from '../../sandbox/features/calendar/demoAgendas';
import { addEvent, dayOf, ownCalendar } from '../../sandbox/features/calendar/model';
import { attachForm, componentId } from '../../sandbox/features/forms/instances';
import { allTemplates, field, newTemplate } from '../../sandbox/features/forms/templates';
import { growMailbox } from '../../sandbox/features/messages/mailboxes';
import { demoGroups } from '../../sandbox/features/nets/demoNets';
import { type Figure, type Measure, median } from '../measure';

const ROUNDS = 5;
const { idPersona } = accounts.secondFactor;

/** Milliseconds from a script until the page shows what is awaited, laid out. */
async function time(page: Page, script: string, isDone: string) {
  await page.waitForTimeout(500);
  return page.evaluate<number>(`new Promise((resolve) => {
    const began = performance.now();
    const observer = new MutationObserver(() => {
      if (!(${isDone})) return;
      observer.disconnect();
      document.body.getBoundingClientRect();
      resolve(performance.now() - began);
    });
    observer.observe(document.body, { subtree: true, childList: true, characterData: true, attributes: true });
    ${script};
  })`);
}

const shows = (text: string) => `document.body.textContent.includes(${JSON.stringify(text)})`;
const push = (route: string, params: object) => `window.quelva.navigation.push('${route}', ${JSON.stringify(params)})`;

export const measure: Measure = async ({ sandbox, onPhone }) => {
  const signedIn = (work: (page: Page) => Promise<number>) =>
    onPhone(async (page) => {
      sandbox.reset();
      await storeSession(page, sandbox, idPersona);
      await page.goto('/');
      await page.getByTestId('home').waitFor();
      await page.waitForLoadState('networkidle');
      return work(page);
    });

  async function compare(
    name: string,
    [few, many]: [number, number],
    work: (page: Page, size: number) => Promise<number>,
    unit = 'ms',
    goal = 1.5,
  ) {
    const rounds: [number, number][] = [];
    for (let round = 0; round < (unit === 'ms' ? ROUNDS : 1); round++) {
      rounds.push([await signedIn((page) => work(page, few)), await signedIn((page) => work(page, many))]);
    }
    const [small, large] = [median(rounds.map(([one]) => one)), median(rounds.map(([, one]) => one))];
    return [
      { name: `${name}, of ${few}`, value: small, unit },
      { name: `${name}, of ${many}`, value: large, unit },
      { name: `  ${many} against ${few}`, value: large / small, unit: '×', goal },
    ] satisfies Figure[];
  }

  // Both sizes leave the chosen day with a screenful at most; the larger has five events that last until 2100.
  async function nextMonth(page: Page, size: number) {
    const { world } = sandbox;
    growAgenda(world, idPersona, size);
    const long = {
      idPersona,
      idCalendario: ownCalendar(world, idPersona).idCalendario,
      titulo: 'Largo',
      diaCompleto: true,
    };
    for (let count = 0; size > 50 && count < 5; count++)
      addEvent(world, { ...long, start: dayOf(Date.now()) + DAY, end: Date.UTC(2100, 0) });
    await openRoute(page, 'calendar');
    await page
      .getByRole('radio', { name: /Eventos/ })
      .first()
      .waitFor();
    await page.waitForTimeout(1000);
    const step = (name: string) => time(page, `document.querySelector('[aria-label="${name}"]').click()`, 'true');
    const times: number[] = [];
    for (let turn = 0; turn < 3; turn++) times.push(await step('Mes siguiente'), await step('Mes anterior'));
    return median(times);
  }

  const newForm = (template: number) =>
    attachForm(sandbox.world, { ...demoGroups.withForms, idActividad: -idPersona, idPersona }, template);

  function openForm(page: Page, size: number) {
    const fields = Array.from({ length: size }, (_, index) => field('text', `Campo ${index}`));
    allTemplates(sandbox.world).set(9, newTemplate(9, 'Largo', fields.flat()));
    return time(page, push('form', { idsFormActivities: newForm(9).id }), shows('Campo 0'));
  }

  async function openTable(page: Page, size: number) {
    const instance = newForm(6);
    const table = instance.template.components[1];
    if (!table) throw new Error('The inventory has no table');
    const values = { [table.columns?.[0]?.id ?? 0]: 'Taladro' };
    instance.rows = Array.from({ length: size }, (_, id) => ({ id, table: table.id, live: true, values }));
    await openRoute(page, 'form', { idsFormActivities: instance.id });
    await page.getByText('Ver tabla').waitFor();
    return time(
      page,
      push('formTable', { place: { idActividadFormulario: instance.id }, idComponent: componentId(instance, table) }),
      shows('Taladro'),
    );
  }

  async function previewFile(page: Page, size: number) {
    const event = (index: number) =>
      `BEGIN:VEVENT\r\nUID:${index}\r\nSUMMARY:Cita ${index}\r\nDTSTART:20410506T090000Z\r\nDTEND:20410506T100000Z\r\nEND:VEVENT\r\n`;
    const text = `BEGIN:VCALENDAR\r\n${Array.from({ length: size }, (_, index) => event(index)).join('')}END:VCALENDAR`;
    const uri = await page.evaluate((text) => URL.createObjectURL(new Blob([text])), text);
    return time(
      page,
      push('importEventFormFile', { shareDataFromSelector: { type: 'file', value: { uri, fileName: 'a.ics' } } }),
      shows('Cita 0'),
    );
  }

  async function mountedNodes(page: Page, size: number) {
    const idsMessages = growMailbox(sandbox.world, idPersona, size)
      .map(({ id }) => id)
      .reverse();
    await openRoute(page, 'messages', { idsMessages });
    await page.getByRole('article').first().waitFor({ timeout: 60_000 });
    await page.waitForTimeout(2000);
    return page.evaluate(() => document.querySelectorAll('*').length);
  }

  return [
    ...(await compare('Next month, events', [50, 2000], nextMonth)),
    ...(await compare('Opening a form, fields', [30, 300], openForm)),
    ...(await compare('Opening a table, records', [20, 2000], openTable)),
    ...(await compare('Preview of a calendar file, events', [50, 5000], previewFile)),
    ...(await compare('Mounted nodes, messages', [100, 10_000], mountedNodes, 'nodes', 1.1)),
  ];
};
