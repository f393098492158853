import { expect, test } from 'vitest';
import { formatServerTime, instantOf, parseServerTime, wallClockAt } from './serverTime';

test.each([
  ['3/2/2024 9:05', '03/02/2024 09:05:00'],
  ['29-02-2024', '29/02/2024 00:00:00'],
  ['31/03/2024 02:30:07', '31/03/2024 02:30:07'],
  ['29/02/2023', undefined],
  ['01/01/2024 24:00', undefined],
  ['2024-01-01', undefined],
  [undefined, undefined],
])('%j is read as %j', (text, read) => {
  const time = parseServerTime(text);
  expect(time && formatServerTime(time)).toBe(read);
});

test.each([
  ['Europe/Madrid', '01/01/2025 00:00', '2024-12-31T23:00:00.000Z', '01/01/2025 00:00'],
  ['Asia/Kolkata', '01/07/2024 12:00', '2024-07-01T06:30:00.000Z', '01/07/2024 12:00'],
  ['Europe/Madrid', '31/03/2024 02:30', '2024-03-31T01:30:00.000Z', '31/03/2024 03:30'],
  ['Europe/Madrid', '31/03/2024 09:00', '2024-03-31T07:00:00.000Z', '31/03/2024 09:00'],
  ['America/New_York', '03/11/2024 01:30', '2024-11-03T05:30:00.000Z', '03/11/2024 01:30'],
])('in %s, %s is the instant %s', (zone, text, iso, shown) => {
  const time = parseServerTime(text);
  expect(time && new Date(instantOf(time, zone)).toISOString()).toBe(iso);
  expect(formatServerTime(wallClockAt(new Date(iso), zone), 'DD/MM/YYYY HH:mm')).toBe(shown);
});

test("a zone that the phone doesn't know falls back to its own", () => {
  expect(wallClockAt(0, 'Nowhere/Land')).toEqual(wallClockAt(0, undefined));
});
