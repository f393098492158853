/*
 * Checks `iconGrid` on both sides of the width at which one more column is squeezed in.
 */
import { expect, test } from 'vitest';
import { iconGrid } from './useColumnScreenIcons';

// At 456 the remainder is 96, which is not above 0.8 * 120, so 3 columns stay. At 460 it is 100: a
// fourth comes in, and the tiles shrink by 12% to 105.6.
test.each([
  [360, 3, 120, 120],
  [400, 3, 120, 130],
  [456, 3, 120, 130],
  [460, 4, 105.6, 115],
  [1280, 10, 120, 128],
])('a window %i wide holds %i columns of %d, in cells of %d', (width, numColumns, iconSize, cellSize) => {
  expect(iconGrid(width)).toMatchObject({ numColumns, iconSize, cellSize });
});
