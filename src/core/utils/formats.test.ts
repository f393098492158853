/*
 * Checks the small formatters and parsers for sizes, durations, weekdays, addresses, dates and
 * ranges, and the texts and icons of entity kinds. Most are tables whose rows hold an input and
 * its expected output.
 */
import { expect, test, vi } from 'vitest';
import { getEntityIcon, getTextEntityLinkType } from '@/components/ui/EntitiesUtils';
import { decodeURIComponentSafe, isEmail, isURL2 } from './addresses';
import { isToday } from './dates';
import { millisecondsToCountdown, parseMillisecondsIntoReadableTime, stopwatchDuration } from './durations';
import { fileSizeForHumans } from './fileSize';
import { generateArray } from './numbers';
import { getDefaultWeekdays, getWeekDays } from './SchedulesUtils';

// Vitest hoists this above the imports, so Spanish is set before any text is looked up.
vi.mock('@/platform/languages', () => ({ preferredLanguages: () => ['es-ES'] }));

// Text is read up to its first non-digit, so "1024kB" is 1024 bytes. The unit is chosen before
// rounding: 999,999 stays in kB and rounds to 1000.00.
test.each([
  ['1', '1 Byte'],
  [999, '999 Bytes'],
  [-5, '-5 Bytes'],
  ['1024kB', '1.02 kB'],
  [999_999, '1000.00 kB'],
  [1e9, '1.00 GB'],
  ['abc', 0],
  [undefined, 0],
])('a size of %j reads %j', (size, text) => {
  expect(fileSizeForHumans(size)).toBe(text);
});

// The expected texts are in the order words, stopwatch, countdown. Only the countdown loses the
// whole day of 90,061,000 ms.
test.each([
  [13_999, '13seg.', '00:00:13', '00:00:13'],
  [3_600_000, '1horas 0seg.', '01:00:00', '01:00:00'],
  [90_061_000, '25horas 1min. 1seg.', '1D 01:01:01', '01:01:01'],
  [-5, '0seg.', '00:00:00', '00:00:00'],
  [Number.NaN, '0seg.', '00:00:00', '00:00:00'],
])('%d ms read %s, %s on a stopwatch and %s on a countdown', (ms, ...texts) => {
  expect([parseMillisecondsIntoReadableTime(ms), stopwatchDuration(ms), millisecondsToCountdown(ms)]).toEqual(texts);
});

// Day 0 is Monday. Consecutive rising days read as a range; Sunday to Monday does not wrap round,
// and other lists keep the given order.
test.each([
  [[2], 'Miércoles'],
  [[0, 1, 2, 3, 4], 'De lunes a viernes'],
  [[5, 6], 'De sábado a domingo'],
  [[6, 0], 'dom., lun.'],
  [[4, 3], 'vie., jue.'],
  [[], ''],
])('the days %j read %j', (days, text) => {
  expect(getWeekDays({ days })).toBe(text);
});

test('the week starts on Monday, and the shortest form wins', () => {
  expect(getDefaultWeekdays({ shortMode: true, veryShortMode: true }).join(' ')).toBe('lu ma mi ju vi sá do');
});

// The ending of an e-mail has at most 10 letters, and this one has 11. A web address needs a dot
// in its host.
test.each([
  ['a.b+c@mail.Example.org', true, false],
  ['a@localhost', false, false],
  ['a@b.abcdefghijk', false, false],
  ['HTTPS://www.example.org/a', false, true],
  ['https://localhost/a', false, false],
  ['https://example.org/a b', false, false],
])('%s is an e-mail: %s, an address: %s', (text, email, address) => {
  expect([isEmail(text), isURL2(text)]).toEqual([email, address]);
});

// A percent sign counts as an escape only before a digit and a hex digit, so `%C3` stays literal.
// `%80` alone is not valid UTF-8: decoding throws and the whole text comes back, `%20` included.
test.each([
  ['50% off%20a%2Fb', '50% off a/b'],
  ['%C3%A9', '%C3%A9'],
  ['%20%80', '%20%80'],
  [undefined, undefined],
])('%j decodes to %j', (text, decoded) => {
  expect(decodeURIComponentSafe(text)).toBe(decoded);
});

test('today ends at midnight, in either way of writing a date', () => {
  // Month 1 is February, so it is noon on 3 February, which the day-first text also names.
  vi.setSystemTime(new Date(2024, 1, 3, 12));
  const dates = ['2024-02-03T00:00', '03/02/2024 23:59', '2024-02-04T00:00', 'never', undefined];
  expect(dates.map(isToday)).toEqual([true, true, false, false, false]);
  vi.useRealTimers();
});

test('a range includes both ends and may be empty', () => {
  // From 3 to 1 the length is -1, which `Array.from` treats as 0.
  expect([generateArray(1, 3), generateArray(3, 1)]).toEqual([[1, 2, 3], []]);
});

test('unknown kinds have no text and no icon, and no icon is shared', () => {
  expect([3, 1].map(getTextEntityLinkType)).toEqual(['Enlace público', '']);
  expect([1, 16].map(getEntityIcon)).toEqual([{ type: 'Glyphicons', name: 'cluster' }, undefined]);
  // A fresh object per call means that a caller who changes its icon can't alter another's.
  expect(getEntityIcon(3)).not.toBe(getEntityIcon(3));
});
