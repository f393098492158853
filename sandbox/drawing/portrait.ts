/*
 * Builds a face out of simple shapes and keeps each finished picture. `draw` derives the traits
 * from the number and the hair flag, with nothing random: colours and hair by turns through the
 * tables, beard, glasses and mouth by remainders. The layers go from back to front, and hair comes
 * in two pieces so that the head fits between them.
 */
import {
  above,
  below,
  box,
  ellipse,
  everywhere,
  type Layer,
  outline,
  paint,
  type Shape,
  union,
  within,
  without,
} from './canvas';

const SIZE = 256;
const INK = 0x2b2226;
const backgrounds = [0xbfe0f5, 0xfcdcb8, 0xc9ead4, 0xe2d6f5, 0xfad0d3, 0xfbeab0, 0xbfe8e6];
const clothes = [0x2f5d8c, 0xd9604c, 0x2f8570, 0x6b4f9e, 0xe0a030, 0x39424e, 0xb8456f, 0x3d8fc4];
const skins = [0xf8d5bb, 0xf0c09c, 0xe2a97e, 0xf5cbae, 0xc98d60, 0x9c6644];
const hairColours = [0x2e2321, 0x5a3825, 0x8a4b2a, 0x25222b, 0xc4924a, 0x45302a, 0x8d8d94];

/** The shape and its mirror image. */
const pair =
  (shape: Shape): Shape =>
  (x, y) =>
    shape(50 - Math.abs(x - 50), y);

const head = ellipse(50, 46, 18.5, 22);
const cap = within(ellipse(50, 41, 20.5, 21.5), above(46));
const parted = without(cap, within(ellipse(37, 54, 27, 26), ellipse(57, 54, 27, 27)));
/**
 * A shape is negative inside, so the minus swaps the inside and the outside of the small oval.
 */
const swept = without(
  cap,
  within(ellipse(53, 49, 17, 19), (x, y) => -ellipse(38, 20, 27, 16)(x, y)),
);
const short = without(cap, box(50, 48, 33, 34, 9));
/**
 * Spreads `count` circles evenly from the angle `from` to its mirror image. With -0.8 the row
 * starts below the centre and so comes down beside the cheeks. `count` must be at least 2, as the
 * gaps are one fewer.
 */
const curls = (radius: number, size: number, from: number, count: number) =>
  union(
    ellipse(50, 41, radius),
    ...Array.from({ length: count }, (_, index) => {
      const angle = from + ((Math.PI - 2 * from) * index) / (count - 1);
      return ellipse(50 + radius * Math.cos(angle), 41 - radius * Math.sin(angle), size);
    }),
  );

type Hair = { front: Shape; back?: Shape };

const longHair: Hair[] = [
  { front: swept, back: box(50, 46, 48, 54, 21) },
  { front: parted, back: box(50, 54, 47, 70, 23) },
  { front: parted, back: ellipse(50, 17, 9.5) },
  { front: parted, back: curls(22, 8, -0.8, 10) },
  { front: without(cap, box(50, 52, 32, 32, 4)), back: within(box(50, 54, 46, 70, 23), above(69)) },
];
const shortHair: Hair[] = [
  { front: swept },
  { front: union(short, ellipse(46, 23, 15, 7)) },
  { front: short, back: curls(17, 6, 0.2, 8) },
  { front: short },
];

const drawn = new Map<string, Buffer>();

function draw(wearsLongHair: boolean, number: number): Buffer {
  const pick = <Item>(items: Item[], turn: number) => items[Math.floor(turn) % items.length] as Item;
  // The added sixth skips one skin every six numbers: 6 gives 7 % 6 = 1 and not 0 again, so skins
  // don't repeat in step with the number.
  const skin = pick(skins, number + number / 6);
  const hairColour = skin === skins.at(-1) ? INK : pick(hairColours, number * 3 + number / 7);
  const hair = pick(wearsLongHair ? longHair : shortHair, number + number / 4);
  const neck = union(box(50, 69, 15, 18, 4), ellipse(50, 75, 10, 9));
  const beard = !wearsLongHair && number % 3 === 2;
  const glasses = number % 5 === 1 || number % 11 === 4;
  const smile = within(ellipse(50, 56.5, 6, 5.5), below(57));

  // A hair style without a back or a trait that doesn't apply leaves undefined or false here,
  // which the filter takes out before painting. Moving a row changes what covers what: the beard
  // has to follow the head, and the skin around the mouth has to follow the beard.
  const layers: (Layer | false | undefined)[] = [
    [everywhere, pick(backgrounds, number)],
    hair.back && [hair.back, hairColour],
    [ellipse(50, 104, 37, 30), pick(clothes, number * 3)],
    [neck, skin],
    [within(neck, ellipse(50, 52, 18, 20.5)), INK, 0.14],
    [pair(ellipse(31.5, 48, 3.6, 4.6)), skin],
    [head, skin],
    [pair(ellipse(38.5, 54, 4, 3)), 0xe8685f, 0.2],
    beard && [without(within(ellipse(50, 47, 19, 23), below(49)), ellipse(50, 44, 17, 11)), hairColour],
    beard && [ellipse(50, 59, 8, 4.8), skin],
    [hair.front, hairColour],
    [pair(ellipse(42.5, 46, 1.8, 2.2)), INK],
    [pair(within(outline(ellipse(42.3, 45, 5.5, 5), 1.2), above(41.6))), hairColour],
    [within(outline(ellipse(50, 50.5, 2.4), 1), below(51.5)), INK, 0.3],
    number % 2 ? [smile, 0xffffff] : [within(outline(ellipse(50, 54.5, 6.5, 6), 1.4), below(57.8)), 0x9c3f3a],
    glasses && [union(pair(outline(box(42, 46.3, 12, 9.5, 4), 1.1)), box(50, 45.5, 4, 1.1, 0)), INK, 0.9],
  ];
  return paint(
    SIZE,
    SIZE,
    layers.filter((layer) => !!layer),
  );
}

/** A friendly face as a PNG. The same number always gives the same one. */
export function portrait(wearsLongHair: boolean, number: number): Buffer {
  // The flag is part of the key, as `true5` and `false5` are two faces.
  const key = `${wearsLongHair}${number}`;
  const png = drawn.get(key) ?? draw(wearsLongHair, number);
  drawn.set(key, png);
  return png;
}
