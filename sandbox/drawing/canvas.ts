/*
 * Draws pictures from shapes given as distance functions and encodes them as PNG. Shapes are
 * combined by taking the least or greatest of their distances, and `paint` asks the result for
 * every pixel it cannot skip. It blends the layers in order into one buffer of colour bytes, which
 * `encodePng` packs into chunks.
 */
import { crc32, deflateSync } from 'node:zlib';

/** The distance of a point from an outline, negative inside. Distances give smooth edges for free. */
export type Shape = (x: number, y: number) => number;

/**
 * Exact for a circle. For other ellipses it may fall short of the distance outside but does not
 * exceed it: radii 20 and 10, 30 to the right of the centre, give 5 where 10 is true.
 */
export const ellipse =
  (cx: number, cy: number, rx: number, ry = rx): Shape =>
  (x, y) =>
    (Math.sqrt(((x - cx) / rx) ** 2 + ((y - cy) / ry) ** 2) - 1) * Math.min(rx, ry);

/**
 * Width and height include the rounded corners. A box of 40 by 20 with radius 4, asked 25 to the
 * right of its centre, has dx 9 and dy -6, so 9 + 0 - 4 = 5.
 */
export const box =
  (cx: number, cy: number, width: number, height: number, radius: number): Shape =>
  (x, y) => {
    const dx = Math.abs(x - cx) - width / 2 + radius;
    const dy = Math.abs(y - cy) - height / 2 + radius;
    return Math.sqrt(Math.max(dx, 0) ** 2 + Math.max(dy, 0) ** 2) + Math.min(Math.max(dx, dy), 0) - radius;
  };

/**
 * Minus infinity gives full cover at every pixel, which suits a background.
 */
export const everywhere: Shape = () => -Infinity;
/**
 * Y grows downwards, so the inside is where y is less than the line.
 */
export const above =
  (line: number): Shape =>
  (_x, y) =>
    y - line;
export const below =
  (line: number): Shape =>
  (_x, y) =>
    line - y;
/**
 * Without shapes the distance is infinite and nothing is painted.
 */
export const union =
  (...shapes: Shape[]): Shape =>
  (x, y) =>
    shapes.reduce((least, shape) => Math.min(least, shape(x, y)), Infinity);
export const within =
  (shape: Shape, mask: Shape): Shape =>
  (x, y) =>
    Math.max(shape(x, y), mask(x, y));
/**
 * Negating the hole turns its inside into outside.
 */
export const without =
  (shape: Shape, hole: Shape): Shape =>
  (x, y) =>
    Math.max(shape(x, y), -hole(x, y));
/**
 * A band centred on the edge: with width 4 it reaches 2 to either side.
 */
export const outline =
  (shape: Shape, width: number): Shape =>
  (x, y) =>
    Math.abs(shape(x, y)) - width / 2;

/** `colour` is 0xRRGGBB. */
export type Layer = [shape: Shape, colour: number, opacity?: number];

function chunk(type: string, data: Buffer) {
  const framed = Buffer.concat([Buffer.alloc(4), Buffer.from(type), data, Buffer.alloc(4)]);
  framed.writeUInt32BE(data.length);
  // The checksum covers type and data but not the length before them, which counts the data only.
  framed.writeUInt32BE(crc32(framed.subarray(4, -4)), framed.length - 4);
  return framed;
}

/** A PNG from rows of red, green and blue bytes. */
export function encodePng(width: number, height: number, pixels: Uint8ClampedArray): Buffer {
  const stride = width * 3;
  const rows = Buffer.alloc((stride + 1) * height);
  // Each row starts one byte further on, leaving a zero byte before it: the PNG filter type for
  // unfiltered bytes.
  for (let y = 0; y < height; y++) rows.set(pixels.subarray(y * stride, (y + 1) * stride), y * (stride + 1) + 1);
  const header = Buffer.from([0, 0, 0, 0, 0, 0, 0, 0, 8, 2, 0, 0, 0]);
  header.writeUInt32BE(width);
  header.writeUInt32BE(height, 4);
  const signature = Buffer.from('89504e470d0a1a0a', 'hex');
  return Buffer.concat([
    signature,
    chunk('IHDR', header),
    chunk('IDAT', deflateSync(rows)),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}

/** Paints the layers, the first one lowest, into a PNG. Shapes measure in hundredths of the width. */
export function paint(width: number, height: number, layers: Layer[]): Buffer {
  // Starts at zero, so whatever no layer covers stays black.
  const pixels = new Uint8ClampedArray(width * height * 3);
  const scale = width / 100;
  for (const [shape, colour, opacity = 1] of layers) {
    for (let y = 0; y < height; y++) {
      for (let x = 0; x < width; x++) {
        // Measured at the centre of the pixel and in pixels. The skip below relies on a distance
        // changing by at most one per pixel: at 10.3, x moves on by 8 and the loop adds one,
        // leaving at least 1.3. A new shape must keep to this or lose parts of its edge.
        const distance = shape((x + 0.5) / scale, (y + 0.5) / scale) * scale;
        // No pixel nearer than the outline can be covered.
        if (distance > 2) x += Math.floor(distance) - 2;
        // The edge fades over one pixel: distance -0.5 gives full cover, 0 gives half and 0.5
        // none. After a skip the old distance still counts, which makes the cover negative and
        // ends this turn.
        const cover = Math.min(1, 0.5 - distance) * opacity;
        if (cover <= 0) continue;
        for (let channel = 0, at = (y * width + x) * 3; channel < 3; channel++, at++) {
          pixels[at] = (pixels[at] ?? 0) * (1 - cover) + ((colour >> (16 - 8 * channel)) & 255) * cover;
        }
      }
    }
  }
  return encodePng(width, height, pixels);
}
