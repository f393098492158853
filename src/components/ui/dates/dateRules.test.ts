/*
 * Checks how a request becomes a starting value and how a month is laid out in weeks. The Spanish
 * locale must be imported, since Day.js knows only English until another is loaded.
 */
import dayjs from 'dayjs';
import 'dayjs/locale/es';
import { describe, expect, it } from 'vitest';
import { type DateMode, startPicking, weeksOf } from './dateRules';

/**
 * Strings with a time but no zone are read as local time, so the expected local times hold in any
 * zone. A text such as 'x' gives an invalid date, not an error.
 */
const at = (text?: string) => (text === undefined ? undefined : new Date(text));

describe('startPicking', () => {
  // Each row holds the name, mode, value, minimum, maximum and expected start.
  it.each<[string, DateMode, string, string | undefined, string | undefined, string]>([
    ['a day is its midday', 'date', '2026-03-29T23:59', undefined, undefined, '2026-03-29 12:00:00'],
    ['the first day counts whole', 'date', '2026-03-10T01:00', '2026-03-10T18:00', undefined, '2026-03-10 12:00:00'],
    ['a day past the limit', 'date', '2026-05-01T10:00', undefined, '2026-04-05T00:00', '2026-04-05 12:00:00'],
    [
      'time limits ignore their day',
      'time',
      '2026-03-18T07:10:40',
      '2000-01-01T08:30',
      undefined,
      '2026-03-18 08:30:00',
    ],
    [
      'never seconds before the limit',
      'datetime',
      '2026-03-18T09:30:50',
      '2026-03-18T09:30:20',
      undefined,
      '2026-03-18 09:31:00',
    ],
    ['an invalid limit is none', 'datetime', '2026-03-18T09:30:50', 'x', 'x', '2026-03-18 09:30:00'],
  ])('%s', (_, mode, value, minimum, maximum, expected) => {
    const { start } = startPicking({ mode, value: at(value), minimum: at(minimum), maximum: at(maximum) });
    expect(start.format('YYYY-MM-DD HH:mm:ss')).toBe(expected);
  });

  it('opens today on an invalid value', () => {
    expect(startPicking({ mode: 'date', value: new Date('') }).start.isSame(dayjs(), 'day')).toBe(true);
  });
});

// 1 March 2026 is a Sunday: English weeks start on it, Spanish ones on the Monday before, 23
// February. The last of 42 days is 41 days later.
it.each([
  ['es', '02-23', '04-05'],
  ['en', '03-01', '04-11'],
])('lays out March 2026 from the first weekday of "%s"', (locale, first, last) => {
  const days = weeksOf(dayjs('2026-03-18').locale(locale)).flat();
  expect([days[0], days.at(-1)].map((day) => day?.format('MM-DD'))).toEqual([first, last]);
});
