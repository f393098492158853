/*
 * Checks the geometry of stamps and boxes, the reading of a typed size, the stripping of JPEG
 * segments and the parameters for the signing app. Markers are written as places on a small
 * preview, which `at` converts to page points, so the expected numbers also cover the rounding.
 */
import { expect, test } from 'vitest';
import { JPEG_PREFIX, withoutAppSegments } from './components/image/jpegSegments';
import {
  autofirmaRectangleOf,
  FIRST_BOX,
  keptOnPage,
  type Marker,
  placementOf,
  readBoxSize,
  signaturesTypes,
} from './SignaturesUtils';
import { signatureParams, signingAppAddress } from './signingPage';

/** A place on a preview that is 330 wide, in points. */
const at = (x: number, y: number, fields: Partial<Marker> = {}): Marker => ({
  ...FIRST_BOX,
  x: (x * 595) / 330,
  y: (y * 595) / 330,
  ...fields,
});
const { larga, corta, qr } = signaturesTypes;

// For the first row, x is 33 × 595 / 330 = 59.5, rounded to 60, and y is about 180.3, so 842 −
// 180.3 − 60 gives 602. Turned by 90 the stamp reaches 550 down, which leaves 112. The `qr` row
// would fall below the page and is held at 0.
test.each([
  [at(33, 100, larga), [60, 602, 0]],
  [at(33, 100, { ...larga, turn: 90 }), [60, 112, 90]],
  [at(33, 100, { ...larga, turn: 180 }), [60, 602, 0]],
  [at(0, 0, corta), [0, 782, 0]],
  [at(300, 440, qr), [541, 0, 0]],
  [at(33, 100, { turn: 270 }), [60, 537, 270]],
])('the server is told of %j as %j', (marker, told) => {
  expect(Object.values(placementOf(marker))).toEqual(told);
});

// In the first row the left edge moves from 0 to 1, and the right one is 1 + 125 − 1 = 125. The
// last row is first pulled back to x 470 and y 782, so its right edge ends at 594.
test.each([
  [at(0, 0), { lx: 1, ly: 782, rx: 125, ry: 842 }],
  [at(33, 100), { lx: 60, ly: 602, rx: 184, ry: 662 }],
  [keptOnPage(at(999, 999)), { lx: 470, ly: 0, rx: 594, ry: 60 }],
])('the signing app is told of %j as %j', (marker, told) => {
  expect(autofirmaRectangleOf(marker)).toEqual(told);
});

// Turned, it is 550 high, so y can be at most 842 − 550 = 292.
test('a stamp that is turned at the foot of the page moves up, so that it shows where it will land', () => {
  expect(keptOnPage({ ...larga, x: 45, y: 782, turn: 90 })).toMatchObject({ x: 45, y: 292 });
});

// Decimals are cut off and not rounded, so 150.7 gives 150. The page's full height of 842 is still
// allowed, while 124 is one short of the smallest width.
test.each([
  ['150.7', '70', { width: 150, height: 70 }],
  ['200', '842', { width: 200, height: 842 }],
  ['124', '60', 'MSG_tamano_minimo_alcanzado'],
  ['596', '100', 'MSG_la_firma_se_sale_de_los_margenes_del_documento'],
  ['12abc', '60', 'MVL_solo_numeros'],
  ['125', ' ', 'MVL_solo_numeros'],
])('the size %j by %j gives %j', (width, height, result) => {
  expect(readBoxSize({ width, height })).toEqual(result);
});

/**
 * Spaces are dropped before encoding, so the rows can group their bytes for reading.
 */
const jpeg = (hex: string) => JPEG_PREFIX + Buffer.from(hex.replaceAll(' ', ''), 'hex').toString('base64');

test.each([
  ['APP0 and APP1 go', 'ffd8 ffe0 0004 0102 ffe1 0003 01 ffdb 0003 07 ffda 00ffe0', 'ffd8 ffdb 0003 07 ffda 00ffe0'],
  ['a picture inside a segment goes with it', 'ffd8 ffe1 000a ffd8 ffdb 0002 ffd9 ffda 01', 'ffd8 ffda 01'],
  ['APP14 stays', 'ffd8 ffee 0003 01 ffda 01', 'ffd8 ffee 0003 01 ffda 01'],
  ['half a picture stays as it is', 'ffd8 ffe0 0010 01', 'ffd8 ffe0 0010 01'],
])('%s', (_, given, prepared) => {
  expect(withoutAppSegments(jpeg(given))).toBe(jpeg(prepared));
});

// The values are cut after the first equals sign only, which leaves the padding of "QQ==" whole.
// The rectangle of `FIRST_BOX` has to appear twice.
test('the signing app gets the same rectangle for the signature and its picture, and only its own address opens', () => {
  const params = signatureParams({ marker: FIRST_BOX, signPage: 0, signatureImage: `${JPEG_PREFIX}QQ==` });
  expect(params.slice(7).map((param) => param.slice(param.indexOf('=') + 1))).toEqual(
    '1 782 125 842 0 false QQ== 0 1 782 125 842'.split(' '),
  );
  expect(
    ['intent://sign?a=1#Intent;end', 'afirma://sign', 'intentional://x', 'https://a.example'].map(signingAppAddress),
  ).toEqual(['afirma://sign?a=1', 'afirma://sign', undefined, undefined]);
});
