import { fakeServer } from '@test/fakeServer';
import { signedInStore } from '@test/store';
import { expect, test } from 'vitest';
import { getCalendarFromStore } from '@/core/store/selectors';
import { parseServerTime, type WallClock } from '@/core/utils/serverTime';
import { getOwnCalendars } from './actions/calendars';
import { getEventsCalendars } from './actions/events';
import { getParamsToGetEvents } from './CalendarUtils';
import { getEventsCalendar } from './mapEvents';
import type { CalendarEventRecord } from './records';

const event = (fields: Partial<CalendarEventRecord>, start = '03/05/2027 10:00', end = start): CalendarEventRecord => ({
  idEvento: '1',
  idCalendario: '1',
  fechaInicioObj: parseServerTime(start) as WallClock,
  fechaFinObj: parseServerTime(end) as WallClock,
  fechaFinStr: end,
  ...fields,
});

const around = (year: number, month: number) =>
  getParamsToGetEvents({ year, month, numPreviousMonths: 2, numLaterMonths: 2 });

test('the window of months wraps the year at both ends', () => {
  expect(around(2027, 0)).toMatchObject({ yearStart: 2026, monthStart: 10, dateStart: 1, monthEnd: 2, dateEnd: 31 });
  expect(around(2027, 11)).toMatchObject({ yearEnd: 2028, monthEnd: 1, dateEnd: 29 });
});

test.each([
  ['03/05/2027 10:00', '04/05/2027 10:00', false, { days: 2, str: expect.stringMatching(/^(a day|un día)$/) }],
  ['03/05/2027 10:00', '06/05/2027 09:00', false, { days: 3, str: '06/05/2027 09:00' }],
  ['28/03/2027 00:00', '29/03/2027 00:00', true, { days: 1 }],
  ['03/05/2027 00:00', '03/05/2027 01:00', false, { days: 1 }],
  ['03/05/2027 10:00', '01/05/2027 10:00', false, { days: 1 }],
])('an event from %s to %s', (start, end, isAllDay, duration) => {
  expect(getEventsCalendar({ events: [null, event({}, start, end)] })).toMatchObject([{ isAllDay, duration }]);
});

test('fetched events are merged into the held ones, unless the fetch resets', async () => {
  const store = await signedInStore();
  const { methods } = fakeServer({ calendar_listOwnCalendars: () => ({ CalendariosPorId: { 1: { nombre: 'Mío' } } }) });
  const fetchEvents = async (eventosPorCalendario: object, reset?: boolean) => {
    methods.calendar_listEvents = () => ({ eventosPorCalendario });
    await store.dispatch(getEventsCalendars({ ...around(2027, 4), reset }));
    return store.getState().calendars.mappedEvents?.map(({ idCalendar, text }) => `${idCalendar} ${text}`);
  };
  await store.dispatch(getOwnCalendars());
  await fetchEvents({
    1: { color: '#112233', eventos: [event({ titulo: 'antes' })] },
    Invitaciones: { eventos: [event({ idEvento: '2', idCalendario: '-1', titulo: 'cena' })] },
  });
  expect(getCalendarFromStore(1)).toEqual({
    nombre: 'Mío',
    color: '#112233',
    isOwn: true,
    isReservation: false,
    isVisiting: false,
  });
  expect(getCalendarFromStore('Invitaciones')?.idCalendario).toBe('Invitaciones');

  const again = { 1: { eventos: [event({ titulo: 'después' })] } };
  expect(await fetchEvents(again)).toEqual(['1 después', 'Invitaciones cena']);
  expect(await fetchEvents(again, true)).toEqual(['1 después']);
});
