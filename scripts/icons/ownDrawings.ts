/*
 * Builds drawings out of path strings and the helpers of `./drawing`, as constants made once when
 * the module loads, or as functions where the caller supplies a sign or a name. The walkie-talkie
 * shows how they work: a drawing is called with a style, so a shape can differ from one style to
 * another. Larger drawings nest smaller ones, and the three faces share one pair of eyes.
 */
import { bar, cut, type Drawing, dot, own, placed, together, weight, within } from './drawing';

const eyes = [dot(92, 108, 12), dot(164, 108, 12)];
const face = (...features: string[]) => within('circle', own(...features));

export const surprisedFace = face(...eyes, dot(128, 168, 22));
/**
 * The straight edge is 100 wide and the radius is 50, so the arc is a half circle hanging below y
 * 144, down to 194.
 */
export const laughingFace = face(...eyes, 'M78 144H178A50 50 0 0 1 78 144Z');
/**
 * Drawn from left to right, the same kind of arc bulges upwards: from y 186 to a top at 144.
 */
export const wailingFace = face(...eyes, 'M86 186A42 42 0 0 1 170 186Z');

export const poo = cut(
  own(
    'M56 228a36 36 0 0 1 -8 -71a32 32 0 0 1 26 -53a28 28 0 0 1 26 -40c20 0 28 -16 20 -40c36 2 58 26 54 52a28 28 0 0 1 8 28a32 32 0 0 1 26 53a36 36 0 0 1 -8 71Z',
  ),
  own(dot(100, 136, 14), dot(156, 136, 14), 'M92 174H164A38 32 0 0 1 92 174Z'),
);

/**
 * Both ellipses are centred on (128, 36). Their radii differ by 16 across and by 12 down, which
 * sets the width of the band between them.
 */
const halo = cut(own('M76 36a52 20 0 1 0 104 0a52 20 0 1 0 -104 0Z'), own('M92 36a36 8 0 1 0 72 0a36 8 0 1 0 -72 0Z'));
export const angel = together(halo, placed('user', 0.84, 128, 154));

export const tiedUser = within('user', own('M115 172H141L135 183L142 202L128 213L114 202L121 183Z'));

/**
 * For `solid` the body is cut with an empty drawing. For other styles it is cut with a rectangle
 * that lies 16 inside the body's edge on each side.
 */
export const walkieTalkie = together(
  own(bar(92, 20, 92, 72), bar(156, 52, 156, 72)),
  within(
    (style) =>
      cut(
        own('M80 68H176a16 16 0 0 1 16 16V220a16 16 0 0 1 -16 16H80a16 16 0 0 1 -16 -16V84a16 16 0 0 1 16 -16Z'),
        style === 'solid' ? own() : own('M80 84H176V220H80Z'),
      )(style),
    own(bar(104, 112, 152, 112, 14), bar(104, 140, 152, 140, 14), dot(128, 184, 14)),
  ),
);

export const textLines = own(bar(92, 96, 164, 96), bar(92, 128, 164, 128), bar(92, 160, 132, 160));

export const pollBars = own(bar(80, 88, 144, 88, 20), bar(80, 128, 176, 128, 20), bar(80, 168, 112, 168, 20));

/** A hub and its satellites. */
export const cluster = own(
  dot(128, 128, 40),
  ...[-90, -18, 54, 126, 198].flatMap((degrees) => {
    // Five angles, 72 degrees apart, start at the top because y grows downwards: -90 gives (128,
    // 44). The ring is centred on y 132, not 128, as its points reach 88 up but only about 71
    // down.
    const [x, y] = [128 + 88 * Math.cos((degrees * Math.PI) / 180), 132 + 88 * Math.sin((degrees * Math.PI) / 180)];
    return [dot(x, y, 25), bar(128, 128, x, y, 13)];
  }),
);

export const chatWith = (sign: Drawing) => within('chat', sign, 0.42, 128, 128);

export const bold = (name: string) => weight(name, 'bold');
