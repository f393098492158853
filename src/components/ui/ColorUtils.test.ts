/*
 * Pins the colour helpers to exact results, with inputs chosen at the edges where an answer
 * changes.
 */
import { expect, test } from 'vitest';
import * as colors from './ColorUtils';

// The empty text sums to 0 and so takes the first colour; 'a' sums to 97 × 2 = 194 and '3' to 51 ×
// 2 = 102 before the remainder.
test.each([
  ['', '#16a085', '#dc143c'],
  ['a', '#e14938', '#f4a460'],
  ['3', '#55295c', '#c71585'],
])('the text %j is %s, or %s among the bright colours', (key, pastel, bright) => {
  expect(colors.strToColorTable(key)).toBe(pastel);
  expect(colors.strToColorTable(key, colors.getPaleteValues(colors.luminosos))).toBe(bright);
});

// Neighbouring greys fix two separate thresholds: the text colour flips between 75 and 76, the
// shade between ba and bb.
test.each([
  ['#757575', 'white', 'oscuro'],
  ['#767676', 'black', 'oscuro'],
  ['#bababa', 'black', 'oscuro'],
  ['bbbbbb00', 'black', 'claro'],
  ['#fff', 'white', 'oscuro'],
  [undefined, 'white', 'oscuro'],
])('over %s text is %s, and it counts as %s', (background, text, shade) => {
  expect(colors.pickTextColorBasedOnBgColor(background, 'white', 'black')).toBe(text);
  expect(colors.isLightColor(background)).toBe(shade);
});

test.each([
  ['#0a5789', 'rgba(10, 87, 137, 0.7)'],
  ['FFFFFF', 'rgba(255, 255, 255, 0.7)'],
  ['#fff', undefined],
  ['#0a578980', undefined],
])('%s with an alpha is %s', (color, rgba) => {
  expect(colors.hexToRgbaString(color, '0.7')).toBe(rgba);
});

// 20 percent moves each channel by 51, so 33 becomes 00 or 66; 70 percent shows the clamping at 00
// and ff.
test.each([
  ['#336699', 20, '#003366', '#6699cc'],
  ['336699', 70, '#000000', '#e5ffff'],
])('%s shaded by %d is %s and %s', (color, percent, darker, lighter) => {
  expect([colors.darken(color, percent), colors.lighten(color, percent)]).toEqual([darker, lighter]);
});

test('a folder with an unknown colour takes the primary one', () => {
  expect(['blue', 'constructor', undefined].map(colors.getFolderColor)).toEqual(['#3b6ff4', '#1479BB', '#1479BB']);
});
