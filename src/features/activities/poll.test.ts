/*
 * Checks `pollState` at its boundaries: the minute before the first day, that day's midnight, and
 * the last day's midnight.
 */
import { expect, test } from 'vitest';
import { pollState } from './poll';

test.each([
  [new Date(2026, 1, 2, 23, 59), 'noIniciada'],
  [new Date(2026, 1, 3), 'enCurso'],
  [new Date(2026, 2, 1), 'finalizada'],
])('on %s a poll from 3 February to 1 March is %s', (now, state) => {
  expect(pollState({ fechaInicio: '03/02/2026', fechaFin: '01/03/2026' }, now.getTime())).toBe(state);
});
