/*
 * Checks that colours survive the conversion to wheel values and back, and that points on the
 * wheel give the expected hues.
 */
import { expect, it } from 'vitest';
import { colorAt, toHex, toHsv } from './hsv';

it.each(['#000000', '#ffffff', '#888888', '#ed1c24', '#57ff0a', '#1633e6', '#ff00fe', '#010002'])(
  'gives %s back unchanged from the wheel',
  (color) => expect(toHex(toHsv(color))).toBe(color),
);

// The third point lies outside the rim and counts as saturation 1.
it.each([
  [0, 0, '#ffffff'],
  [1, 0, '#ff0000'],
  [-3, 0, '#00ffff'],
  [0, -1, '#8000ff'],
])('reads the point %d, %d as %s', (x, y, color) => expect(toHex({ ...colorAt(x, y), brightness: 1 })).toBe(color));
