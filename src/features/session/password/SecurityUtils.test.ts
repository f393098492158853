/*
 * Pins `isValidPassword` at its edges: length, a missing symbol, inner and outer blanks, and a
 * rule that does not parse. The 11-character row is refused only under the 12 to 32 length, so the
 * table needs `isDevMode` off.
 */
import { expect, test } from 'vitest';
import { isValidPassword } from './SecurityUtils';

test.each([
  ['Abcdefghi.12', undefined, true],
  ['Abcdefgh.12', undefined, false],
  ['Abcdefghij12', '', false],
  ['Abcde ghi.12', undefined, false],
  ['a1', '\\d', true],
  ['a 1', '\\d', true],
  ['a1 ', '\\d', false],
  ['a1', '(unclosed', false],
  ['Abcdefghi.12', '(unclosed', true],
])('"%s" under the rule %s is valid: %s', (password, regexp, valid) => {
  expect(isValidPassword({ password, regexp })).toBe(valid);
});
