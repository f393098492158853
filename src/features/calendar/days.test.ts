/*
 * Checks the calendar's date rules from a server record to what is shown or sent back: month
 * windows, lengths, dots, day rows, visibility, editor parameters and repetition texts. The
 * `event` helper passes a small record through the real mapper, so the tests work on mapped events
 * and not on hand-made ones. Where an open end depends on today, a fixed day is passed in, which
 * keeps the results independent of the clock.
 */
import { expect, test } from 'vitest';
import { DAY_MS, HOUR_MS } from '@/core/utils/durations';
import { parseServerTime, type WallClock } from '@/core/utils/serverTime';
import { getParamsToGetEvents } from './CalendarUtils';
import { datesFrom, draftOf, eventParameters, newDraft, untilOf } from './components/editor/eventDraft';
import { repetitionText } from './components/event/eventTexts';
import { firstInView, getMarkedDates, isShown, onItsDays, prepareData } from './days';
import { getEventsCalendar } from './mapEvents';
import type { CalendarEventRecord, MappedCalendarEvent } from './records';
import { toDeviceDate } from './wallClock';

/**
 * Months count from 0, so + 2 is March. Its grid runs from Monday 23 February, index 0, to Sunday
 * 5 April, index 41.
 */
const MARCH = firstInView(2026 * 12 + 2);
const march = (date: number) => Date.UTC(2026, 2, date);

/** Times are "date hour", in March 2026, when the clocks of Madrid change on the 29th. */
function event(start: string, end: string, fields: Partial<CalendarEventRecord> = {}) {
  // "17 21:00" becomes "17/03/2026 21:00". A text that already has a slash is a full date and is
  // read as it stands.
  const read = (time: string) =>
    parseServerTime(time.includes('/') ? time : time.replace(' ', '/03/2026 ')) as WallClock;
  // `fields` is spread last, so a case can replace any of these defaults.
  const record = {
    idEvento: start + end,
    idCalendario: 1,
    fechaInicioObj: read(start),
    fechaFinObj: read(end),
    ...fields,
  };
  return getEventsCalendar({ events: [record] })[0] as MappedCalendarEvent;
}

test('the window of months wraps the year at both ends', () => {
  const around = (year: number, month: number) =>
    getParamsToGetEvents({ year, month, numPreviousMonths: 2, numLaterMonths: 2 });
  // Two months before January 2027 is November 2026, month 10, and two after is March, month 2,
  // with 31 days.
  expect(around(2027, 0)).toMatchObject({ yearStart: 2026, monthStart: 10, dateStart: 1, monthEnd: 2, dateEnd: 31 });
  // December 2027 reaches February 2028, a leap year, hence the 29.
  expect(around(2027, 11)).toMatchObject({ yearEnd: 2028, monthEnd: 1, dateEnd: 29 });
});

// Exactly 24 hours count as 2 days and 71 hours as 3. The 29th has only 23 hours in Madrid and is
// still one whole day, and an end before its start still gives 1.
test.each([
  ['3 10:00', '4 10:00', false, { days: 2, str: expect.stringMatching(/^(a day|un día)$/) }],
  ['3 10:00', '6 09:00', false, { days: 3, str: 'its end' }],
  ['29 00:00', '30 00:00', true, { days: 1 }],
  ['3 00:00', '3 01:00', false, { days: 1 }],
  ['3 10:00', '1 10:00', false, { days: 1 }],
])('the length of an event from %s to %s', (start, end, isAllDay, duration) => {
  expect(event(start, end, { fechaFinStr: 'its end' })).toMatchObject({ isAllDay, duration });
});

/**
 * The end in 2101 that goes with these fields is never reached: an open end is cut at today.
 */
const OPEN = { diaCompleto: true, fechaFinIndeterminada: true };

// An end at midnight leaves that day without a dot, but two hours later it has one. With today on
// the 20th, the open event from the 17th stops there, and the one from the 25th keeps its first
// day. The event from 2020 marks only the days that are in view.
test.each([
  ['17 00:00', '19 00:00', {}, [17, 18]],
  ['29 00:00', '30 00:00', {}, [29]],
  ['17 10:00', '19 11:00', {}, [17, 18, 19]],
  ['17 21:00', '18 02:00', {}, [17, 18]],
  ['17 21:00', '18 00:00', {}, [17]],
  ['17 00:00', '01/01/2101 23:59', OPEN, [17, 18, 19, 20]],
  ['25 00:00', '01/01/2101 23:59', OPEN, [25]],
  ['01/01/2020 00:00', '25/02/2026 00:00', {}, [23, 24]],
])('on the 20th, an event from %s to %s has its dots', (start, end, fields, dates) => {
  // No calendars are passed, so the dots share one fallback colour and only their places matter.
  const dots = getMarkedDates([onItsDays(event(start, end, fields), march(20))], {}, MARCH);
  expect(dots.flatMap((colors, index) => colors.map(() => new Date(MARCH + index * DAY_MS).getUTCDate()))).toEqual(
    dates,
  );
});

test('a day begins with what fills it, then what ends in it, then its own events by their time', () => {
  // Given out of order on purpose of the sort. The two at 09:00 share a section, which only the
  // first opens. The one from 22:00 the day before needs no special key, since it started earlier
  // than the day's own.
  const events = [
    event('18 12:30', '18 13:00'),
    event('18 09:00', '18 10:00'),
    event('18 09:00', '18 11:00'),
    event('17 22:00', '18 08:05'),
    event('17 10:00', '19 11:00'),
  ].map((event) => onItsDays(event, march(18)));
  const rows = prepareData(events, march(18));
  // `fakeData` is present only on events that began before this day. Its end time drops the
  // leading zero, "8:05", while sections keep theirs.
  expect(rows.map(({ section, opensSection, event: { fakeData } }) => [section, opensSection, fakeData])).toEqual([
    ['all-day', true, { isAllDay: true }],
    ['00:00', true, { endsAt: '8:05' }],
    ['09:00', true, undefined],
    ['09:00', false, undefined],
    ['12:30', true, undefined],
  ]);
});

// A pending invitation shows through either door, its selected calendar or the invitations switch.
// A rejected one stays hidden with both open, and the switch does nothing for an event without
// invitation.
test.each([
  [undefined, true, false, true],
  [undefined, false, true, false],
  ['PENDIENTE', false, true, true],
  ['PENDIENTE', false, false, false],
  ['RECHAZADO', true, true, false],
])(
  'an invitation %s, its calendar selected %s and invitations shown %s',
  (estado, selected, showEventsInvitation, shown) => {
    const invited = event('3 10:00', '3 11:00', { estasInvitado: estado ? { estado } : undefined });
    expect(
      isShown(invited, { calendars: { 1: {} }, selectedCalendars: { 1: { selected } }, showEventsInvitation }),
    ).toBe(shown);
  },
);

test('an event that is opened and sent unchanged keeps everything, without any catalogue', () => {
  // The end at midnight on the 6th is exclusive, while the editor sends the last day itself, so
  // 05/03/2026 is expected below.
  const opened = event('3 00:00', '6 00:00', {
    ocupado: 1,
    repeticion: { esRepeticion: 1, freq: 'SEMANAL', unidad: 3, finStr: '31/12/9999' },
    avisos: { a: { accion: 'EMAIL', unidad: 'F', cantidad: 2 } },
    invitados: [{ persona: { idPersona: -1 } }, { persona: { idPersona: 9 } }],
    ubicacion: { ubicacion: { ubicacion: 'Obra', latitud: 4, longitud: 5 } },
  });
  expect(eventParameters(draftOf(opened, march(1)), march(1))).toMatchObject({
    fechaInicio: '03/03/2026',
    fechaFin: '05/03/2026',
    diaCompleto: 1,
    ocupado: 1,
    avisos: 'EMAIL:F:2',
    invitados: '-1,9',
    repeticionFreq: 'SEMANAL',
    repeticionUnidad: 3,
    repeticionFin: '31/12/9999',
    ubicacion: 'Obra',
    latitud: 4,
    longitud: 5,
  });
});

// Without a chosen end, a weekly series from 4 March 2026 runs one year and a yearly one with
// interval 3 runs three. A chosen end is kept, unless it comes before the start, which then takes
// its place.
test.each([
  ['04/03/2027', {}],
  ['04/03/2029', { frequency: 'ANUAL', interval: 3 }],
  ['20/03/2026', { until: march(20) }],
  ['04/03/2026', { until: march(2) }],
])('a new event that repeats goes on until %s with %j', (repeticionFin, changes) => {
  const draft = { ...newDraft(toDeviceDate(march(4)), march(1)), frequency: 'SEMANAL', ...changes };
  expect(eventParameters(draft, march(1)).repeticionFin).toBe(repeticionFin);
});

test('a series that is copied to a day after its last one goes on from there', () => {
  // The interval is a string here, against its type, to check that it is still handled as a
  // number.
  const over = draftOf(
    event('3 10:00', '3 11:00', { repeticion: { esRepeticion: 1, unidad: '2' as never, finStr: '17/03/2026' } }),
    0,
  );
  const lastDay = (start: number) => new Date(untilOf({ ...over, ...datesFrom(over, start, over.end) })).toISOString();
  // 01:00 on the 17th is still within the last day, so the series keeps its end.
  expect(lastDay(march(17) + HOUR_MS)).toMatch('2026-03-17');
  // One day later the old end has passed, and the new one lies two years after the new start, in
  // line with the interval of 2.
  expect(lastDay(march(18))).toMatch('2028-03-18');
});

// An end in the year 9999 is left out of the words. A frequency that is in the list but has no
// wording of its own gives the bare "Repeats", and one that isn't in the list gives nothing.
test.each([
  [{ freq: 'ANUAL', unidad: 1, finStr: '31/12/9999' }, 'Repeats yearly'],
  [{ freq: 'ANUAL', unidad: 3, finStr: '01/02/2040' }, 'Repeats every 3 years until 01/02/2040'],
  [{ freq: 'LUNAR', unidad: 3 }, 'Repeats'],
  [{ freq: 'OTRA', unidad: 1 }, undefined],
])('the repetition %j in words', (repeticion, text) => {
  const frequency = [
    { id: 'ANUAL', name: 'Yearly', order: 0 },
    { id: 'LUNAR', name: 'Lunar', order: 1 },
  ];
  expect(
    repetitionText(event('3 10:00', '3 11:00', { repeticion: { esRepeticion: 1, ...repeticion } }), frequency),
  ).toBe(text);
});
