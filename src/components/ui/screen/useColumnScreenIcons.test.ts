import { expect, test } from 'vitest';
import { iconGrid } from './useColumnScreenIcons';

test.each([
  [360, 3, 120],
  [400, 3, 120],
  [456, 3, 120],
  [460, 4, 105.6],
  [1280, 10, 120],
])('a window %i wide holds %i columns of %d', (width, numColumns, iconSize) => {
  expect(iconGrid(width)).toMatchObject({ numColumns, iconSize });
});
