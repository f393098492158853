/*
 * Pins down the rounding, the reading of styles and the numbering of new pictures.
 */
import { expect, test } from 'vitest';
import { fitInto, newPictureId, sizeOfPressed } from './pictureSizes';

// The tighter side decides: 335 / 1200 gives a height of 223.3, 500 / 2000 gives a width of 200.
// The second row shows that small pictures are enlarged.
test.each([
  [1200, 800, { width: 335, height: 223 }],
  [100, 50, { width: 335, height: 168 }],
  [800, 2000, { width: 200, height: 500 }],
])('a picture of %i by %i fits a box of 335 by 500', (width, height, fitted) => {
  expect(fitInto({ width: 335, height: 500 }, { width, height })).toEqual(fitted);
});

// A missing height follows the drawn proportions: 150 * 100 / 300 is 50. `max-width` does not
// count as a width.
test.each([
  ['width: 200px; height: 50px;', { width: 200, height: 50 }],
  ['max-width: 100%; line-height: 2; WIDTH:200px; height:50px', { width: 200, height: 50 }],
  ['width: 150px', { width: 150, height: 50 }],
  ['width: 100%; height: auto', { width: 300, height: 100 }],
  ['max-width: 100%; height: 50px', undefined],
  ['', undefined],
])('the size of a picture styled %j and drawn at 300 by 100', (styles, size) => {
  expect(sizeOfPressed({ styles, positionY: 0, drawn: { width: 300, height: 100 } })).toEqual(size);
});

test('picture ids never repeat those of an earlier run', () => {
  const [first = 0, second = 0] = [newPictureId(), newPictureId()].map((id) => Number(id.replace('imagen_', '')));
  expect(first).toBeGreaterThan(Date.now() - 600_000);
  expect(second).toBeGreaterThan(first);
});
