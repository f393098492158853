/*
 * Checks that a row passes a neighbour once moved over half that neighbour's height: beside one of
 * 100, 50 stays and 51 passes.
 */
import { expect, test } from 'vitest';
import { dropIndex } from './reorder';

test.each([
  [1, 0, 1],
  [1, 50, 1],
  [1, 51, 2],
  [1, 121, 3],
  [1, 900, 3],
  [3, -51, 2],
  [3, -121, 1],
  [0, -900, 0],
])('among rows of uneven height, row %i moved by %i lands at %i', (from, distance, to) => {
  expect(dropIndex([40, 40, 100, 40], from, distance)).toBe(to);
});
