/*
 * Measures the calendar, calendar files, forms, form tables and messages with little and with much
 * data. `phonesOfTwoSizes` gets both sizes and a `grow` function for the forms and tables, and its
 * `inTurns` then runs the same steps on either phone. The calendars and mailboxes are filled
 * later, between the measurements, so the order of the blocks decides what each one finds. The
 * times and node counts become ratios of many to few.
 */
import type { Page } from '@playwright/test';
import { DAY } from '../../sandbox/core/clock';
import type { World } from '../../sandbox/core/world';
import { accounts } from '../../sandbox/directory/accounts';
import { growAgenda } from '../../sandbox/features/calendar/demoAgendas';
import { addEvent, dayOf, ownCalendar } from '../../sandbox/features/calendar/model';
import { attachForm, componentId } from '../../sandbox/features/forms/instances';
import { allTemplates, field, newTemplate } from '../../sandbox/features/forms/templates';
import { growMailbox } from '../../sandbox/features/messages/mailboxes';
import { demoGroups } from '../../sandbox/features/nets/demoNets';
import { count, type Measure, median, ratio, upTo } from '../measure';
import { atHome, calm, goHome, has, phonesOfTwoSizes, push, redrawsBy, shows, time } from '../phones';

const { idPersona } = accounts.secondFactor;

/**
 * The names of the figures at the end repeat these numbers as plain text, so change both together.
 */
const FEW = { events: 50, endless: 0, fields: 30, records: 20, inFile: 50, messages: 100 };
const MANY = { events: 2000, endless: 5, fields: 300, records: 2000, inFile: 5000, messages: 10_000 };

function growCalendar(world: World, { events, endless }: typeof FEW) {
  growAgenda(world, idPersona, events);
  const { idCalendario } = ownCalendar(world, idPersona);
  // `Date.UTC(2100, 0)` is 1 January 2100, so these events cover the whole of the month after the
  // present one and many more.
  const until2100 = { diaCompleto: true, start: dayOf(Date.now()) + DAY, end: Date.UTC(2100, 0) };
  for (const _ of upTo(endless)) addEvent(world, { idPersona, idCalendario, titulo: 'Largo', ...until2100 });
}

/**
 * The negative id differs by template: for person 10, templates 9 and 6 give -19 and -16. It must
 * follow the spread to replace any id that the group brings.
 */
const newForm = (world: World, template: number) =>
  attachForm(world, { ...demoGroups.withForms, idActividad: -idPersona - template, idPersona }, template);

function longForm(world: World, fields: number) {
  const components = upTo(fields).flatMap((number) => field('text', `Campo ${number}`));
  // The template is registered before `newForm` refers to it by its number.
  allTemplates(world).set(9, newTemplate(9, 'Largo', components));
  return { idsFormActivities: newForm(world, 9).id };
}

function longTable(world: World, records: number) {
  const instance = newForm(world, 6);
  // Relies on the second component of template 6 being the table.
  const table = instance.template.components[1];
  if (!table) throw new Error('The inventory has no table');
  // One object serves as the values of all rows, so changing it through one row would change them
  // all. "Taladro" is the text that the measurement later waits for.
  const values = { [table.columns?.[0]?.id ?? 0]: 'Taladro' };
  instance.rows = upTo(records).map((id) => ({ id, table: table.id, live: true, values }));
  return { place: { idActividadFormulario: instance.id }, idComponent: componentId(instance, table) };
}

async function calendarFile(page: Page, events: number) {
  // The events differ in UID and summary alone. iCalendar lines end in CRLF, and each event brings
  // its own last one, hence the empty joiner.
  const event = (number: number) =>
    `BEGIN:VEVENT\r\nUID:${number}\r\nSUMMARY:Cita ${number}\r\nDTSTART:20410506T090000Z\r\nDTEND:20410506T100000Z\r\nEND:VEVENT\r\n`;
  const text = `BEGIN:VCALENDAR\r\n${upTo(events).map(event).join('')}END:VCALENDAR`;
  // The blob is made inside the page because an object URL belongs to the document that created
  // it.
  const uri = await page.evaluate((text) => URL.createObjectURL(new Blob([text])), text);
  return { shareDataFromSelector: { type: 'file', value: { uri, fileName: 'a.ics' } } };
}

async function nextMonth(page: Page) {
  await goHome(page);
  await time(page, push('calendar'), has('[role=radio][aria-label*=Eventos]'));
  const step = (name: string) => time(page, `${has(`[aria-label="${name}"]`)}.click()`, 'true');
  // Forward, back and forward again, so two steps lead to the same month; the median drops the
  // fastest and the slowest of the three.
  return median([await step('Mes siguiente'), await step('Mes anterior'), await step('Mes siguiente')]);
}

export const measure: Measure = async (bench) => {
  const phones = await phonesOfTwoSizes(bench, {
    who: idPersona,
    sizes: [FEW, MANY],
    grow: ({ world }, size) => ({ form: longForm(world, size.fields), table: longTable(world, size.records) }),
  });

  const form = await phones.inTurns((page, { grown }) => time(page, push('form', grown.form), shows('Campo 1')));
  // On a phone of its own: a form that has been typed into asks before it closes.
  const typist = await atHome(bench, phones.many.sandbox, idPersona);
  await typist.evaluate(push('form', phones.many.grown.form));
  // The first letter is typed before counting starts, so whatever the form does once on its first
  // change is left out and only the second letter counts.
  await typist.getByRole('textbox', { name: 'Campo 2', exact: true }).pressSequentially('a');
  // One count comes back per selector. If there is none, NaN is passed on, so that a missing count
  // does not look like zero redraws.
  const [byKeystroke = NaN] = await redrawsBy(typist, ['input, textarea'], () => typist.keyboard.type('b'));

  const table = await phones.inTurns(async (page, { grown: { table } }) => {
    // Opening the form is only the way to the table, and its time is dropped.
    await time(page, push('form', { idsFormActivities: table.place.idActividadFormulario }), shows('Ver tabla'));
    return time(page, push('formTable', table), shows('Taladro'));
  });
  // The file is an argument of `push`, so it is complete before the clock starts.
  const file = await phones.inTurns(async (page, { size }) =>
    time(page, push('importEventFormFile', await calendarFile(page, size.inFile)), shows('Cita 1')),
  );
  // Done only now, so the form and file measurements above ran without these events.
  for (const { sandbox, size } of [phones.few, phones.many]) growCalendar(sandbox.world, size);
  const month = await phones.inTurns(nextMonth);
  const nodes = await phones.inTurns(async (page, { sandbox, size }) => {
    await goHome(page);
    await calm(page);
    const count = () => page.evaluate(() => document.querySelectorAll('*').length);
    // The home's nodes are counted first and subtracted: 400 before and 900 with the messages open
    // give 500.
    const below = await count();
    const idsMessages = growMailbox(sandbox.world, idPersona, size.messages).map(({ id }) => id);
    await time(page, push('messages', { idsMessages: idsMessages.reverse() }), has('[role=article]'));
    await calm(page);
    return (await count()) - below;
  }, 1);

  return [
    ratio('Calendar: next month, 2000 events against 50', month, 1.5),
    ratio('Calendar file: preview, 5000 events against 50', file, 1.5),
    ratio('Form: open 300 fields against 30', form, 1.5),
    count('Form: fields redrawn by a keystroke', byKeystroke, 1),
    ratio('Table: open 2000 records against 20', table, 1.5),
    ratio('Messages: nodes, 10,000 against 100', nodes, 1.1, 'nodes'),
  ];
};
