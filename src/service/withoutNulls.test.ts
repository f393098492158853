/*
 * Checks in a table which nulls `withoutNulls` removes, turns into undefined or keeps, and that
 * `asItCame` brings them back.
 */
import { expect, test } from 'vitest';
import { asItCame, withoutNulls } from './withoutNulls';

test.each([
  ['a field takes its default value, and still empties an older record', { a: null, b: 0 }, { a: undefined, b: 0 }],
  ['a list of records', [null, { id: 1 }, null, { id: 2 }], [{ id: 1 }, { id: 2 }]],
  ['a list of nothing else', { list: [null] }, { list: [] }],
  ['a place among plain values', [null, 'a', 3], [null, 'a', 3]],
  ['a map of records', { persons: { 7: null, 8: { id: 8 } } }, { persons: { 8: { id: 8 } } }],
  ['deep inside', [[{ a: [{ b: null }, null] }]], [[{ a: [{ b: undefined }] }]]],
  ['where null has a meaning', { clamav: null, idNotificacion: null }, { clamav: null, idNotificacion: null }],
  ['no answer at all', null, undefined],
])('%s', (_, sent, kept) => {
  // The clone is needed because the value is changed in place. The strict comparison tells a field
  // that is undefined from one that is absent, which `toEqual` would not.
  expect(withoutNulls<unknown>(structuredClone(sent))).toStrictEqual(kept);
});

test('a record that goes back has its nulls again', () => {
  const record = { id: 1, name: null, tags: [{ color: null }] };
  expect(asItCame(withoutNulls(structuredClone(record)))).toEqual(record);
});
