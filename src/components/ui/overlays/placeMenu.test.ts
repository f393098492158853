/*
 * Checks `placeMenu` against a fixed room, with a 44 by 44 anchor and a wanted width of 200.
 */
import { expect, it } from 'vitest';
import { placeMenu } from './placeMenu';

const room = { x: 8, y: 32, width: 384, height: 760 };

// In the second case 356 + 44 - 200 gives x 200, which is clamped to 8 + 384 - 200 = 192.
it.each([
  ['under a button at the left', { x: 20, y: 100 }, 150, { x: 20, y: 144, height: 150 }],
  ['along the right edge of a header button', { x: 356, y: 40 }, 150, { x: 192, y: 84, height: 150 }],
  ['above a button near the bottom', { x: 20, y: 700 }, 150, { x: 20, y: 550, height: 150 }],
  ['inside the screen when it is longer', { x: 0, y: 400 }, 2000, { x: 8, y: 32, height: 760 }],
])('places a menu %s', (_, corner, height, expected) => {
  expect(placeMenu({ ...corner, width: 44, height: 44 }, { width: 200, height }, room)).toMatchObject(expected);
});
