/*
 * Paints one of two fixed logos on a white ground, each a list of layers in which later ones lie
 * on top.
 */
import { below, ellipse, everywhere, type Layer, outline, paint, within, without } from './canvas';

/**
 * Petals stand 72 degrees apart around (50, 53), the first straight up at (50, 27).
 */
const petal = (index: number) => {
  const angle = (index * 2 * Math.PI) / 5;
  return ellipse(50 + 26 * Math.sin(angle), 53 - 26 * Math.cos(angle), 21);
};

const blossom: Layer[] = [
  ...[0, 1, 2, 3, 4].map((index): Layer => [petal(index), 0xe8719e, 0.7]),
  [ellipse(50, 53, 14), 0xffffff],
  [ellipse(50, 53, 9), 0xf2b134],
];

const tide: Layer[] = [
  [outline(ellipse(50, 50, 44), 7), 0x0f7c8a],
  [ellipse(50, 36, 12), 0xf2b134],
  [without(within(ellipse(50, 50, 44), below(52)), ellipse(50, 40, 24)), 0x0f7c8a],
];

export const logo = (motif: 'blossom' | 'tide') =>
  paint(168, 168, [[everywhere, 0xffffff], ...{ blossom, tide }[motif]]);
