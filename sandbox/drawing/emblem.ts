/*
 * Paints a square emblem by pairing a palette with a motif, and keeps each finished picture.
 * `emblem` takes the number modulo the length of each table: 15 gives palette 1 and motif 7,
 * counted from 0. A motif is a function that turns the chosen colours into layers, and these go on
 * top of a full layer of the ground colour.
 */
import { above, below, box, ellipse, everywhere, type Layer, outline, paint, type Shape, within } from './canvas';

/**
 * Some motifs paint with `ground` again to make a gap in a form, so it has to be the very colour
 * behind them.
 */
type Colours = [ground: number, main: number, accent: number];

/**
 * Seven palettes and eight motifs share no divisor. With eight palettes each motif would keep
 * meeting the same one, and only 8 pairs would occur.
 */
const PALETTES: Colours[] = [
  [0x17456b, 0x7fc6e8, 0xf6c85f],
  [0xe3f1ec, 0x1f8a70, 0xf2a541],
  [0xc8553d, 0xfbe9d7, 0x2e2836],
  [0x3d348b, 0xb8b5f0, 0xf7b801],
  [0xf7ede2, 0xb5654d, 0x3f6c6a],
  [0x264653, 0x2a9d8f, 0xe9c46a],
  [0xf4d35e, 0x0d3b66, 0xee6c4d],
];

/** What lies under a peak with slopes of 45 degrees. */
const peak =
  (cx: number, top: number): Shape =>
  (x, y) =>
    (Math.abs(x - cx) + top - y) / Math.SQRT2;

// biome-ignore format: a table
const MOTIFS: ((colours: Colours) => Layer[])[] = [
  ([ground, main, accent]) => [[box(50, 70, 52, 90, 26), main], [box(50, 86, 24, 70, 12), ground], [ellipse(78, 20, 8), accent]],
  ([, main, accent]) => [[ellipse(72, 28, 11), accent], [peak(72, 52), main, 0.55], [peak(34, 34), main]],
  ([, main, accent]) => [[box(28, 80, 18, 60, 3), main, 0.6], [box(50, 70, 18, 96, 3), main], [box(72, 78, 18, 76, 3), accent]],
  ([, main, accent]) => [[outline(ellipse(50, 50, 32), 6), main], [outline(ellipse(50, 50, 19), 6), main, 0.6], [ellipse(50, 50, 8), accent]],
  ([, main, accent]) => [[within(ellipse(50, 56, 26), above(56)), accent], ...[0, 1, 2].map((row): Layer => [box(50, 64 + row * 9, 64 - row * 18, 4, 2), main])],
  ([ground, main, accent]) => [[within(peak(50, 18), above(52)), accent], [within(box(50, 60, 46, 44, 2), below(52)), main], [box(50, 76, 12, 26, 6), ground]],
  ([, main, accent]) => [[ellipse(38, 42, 22), main], [ellipse(62, 42, 22), accent, 0.8], [ellipse(50, 62, 22), main, 0.55]],
  ([, main, accent]) => [[box(35, 35, 26, 26, 5), main], [ellipse(65, 35, 13), accent], [box(35, 65, 26, 26, 13), main, 0.55], [box(65, 65, 26, 26, 5), main]],
];

const drawn = new Map<number, Buffer>();

/** A square picture for a net. Motifs and colours take turns, so 56 numbers in a row all differ. */
export function emblem(number: number): Buffer {
  // The number must be whole and not negative: -1 % 7 is -1, which finds no palette.
  const colours = PALETTES[number % PALETTES.length] as Colours;
  const motif = MOTIFS[number % MOTIFS.length]?.(colours) ?? [];
  const picture = drawn.get(number) ?? paint(200, 200, [[everywhere, colours[0]], ...motif]);
  drawn.set(number, picture);
  return picture;
}
