import { move, type Outline, parse, place, reverse } from './outline';
import { type PhosphorWeight, phosphorPath } from './phosphor';

export type Style = 'regular' | 'solid' | 'light';

/** A Phosphor name, or an outline for each style on the same grid of 256 × 256. */
export type Drawing = string | ((style: Style) => Outline);

/** Drawings of mere lines, which Phosphor's filled weight puts on a tile or distorts: their solid style is the bold one. */
const LINES =
  /^(x|plus|minus|checks?|at|hash|asterisk|code|terminal|power|prohibit|paperclip|link.*|list.*|text-.*|dots-.*|arrows?-(?!square|circle|fat).*|caret-(?!circle).*|.*-mark|sign-(in|out)|sort-.*|circle-notch|spinner|rss|repeat|signature|fingerprint|magnifying-glass.*|currency-.*|wifi-.*|clock-counter-clockwise|broadcast|translate|scan|corners-.*|(up|down)load-simple)$/;

export const weight = (name: string, fixed: PhosphorWeight) => () => parse(phosphorPath(name, fixed));

export function draw(drawing: Drawing, style: Style): Outline {
  if (typeof drawing !== 'string') return drawing(style);
  if (style !== 'solid') return weight(drawing, style)();
  return weight(drawing, LINES.test(drawing) ? 'bold' : 'fill')();
}

/** A drawing of our own: SVG paths, which unite. */
export const own =
  (...paths: string[]) =>
  () =>
    paths.flatMap(parse);

export const dot = (x: number, y: number, r: number) =>
  `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0Z`;

/** A straight line with round ends. */
export function bar(x1: number, y1: number, x2: number, y2: number, width = 16) {
  const r = width / 2;
  const share = r / Math.hypot(x2 - x1, y2 - y1);
  const [dx, dy] = [(y2 - y1) * share, (x1 - x2) * share];
  const cap = `A${r} ${r} 0 0 1`;
  return `M${x1 + dx} ${y1 + dy}L${x2 + dx} ${y2 + dy}${cap} ${x2 - dx} ${y2 - dy}L${x1 - dx} ${y1 - dy}${cap} ${x1 + dx} ${y1 + dy}Z`;
}

export const together =
  (...drawings: Drawing[]) =>
  (style: Style) =>
    drawings.flatMap((drawing) => draw(drawing, style));

export const placed = (drawing: Drawing, scale: number, x: number, y: number) => (style: Style) =>
  place(draw(drawing, style), scale, x, y);

export const turned = (drawing: Drawing) => (style: Style) => place(draw(drawing, style), -1, 128, 128);

export const quarterTurned = (drawing: Drawing) => (style: Style) =>
  move(draw(drawing, style), ([x, y]) => [256 - y, x]);

export const filled = (drawing: Drawing) => () => draw(drawing, 'solid');

export const cut = (shape: Drawing, hole: Drawing) => (style: Style) => [
  ...draw(shape, style),
  ...reverse(draw(hole, style)),
];

/** A sign inside a frame: drawn in the empty frame, cut out of the solid one. */
export function within(frame: Drawing, sign: Drawing, scale = 1, x = 128, y = 128) {
  const small = placed(filled(sign), scale, x, y);
  return (style: Style) => (style === 'solid' ? cut(frame, small) : together(frame, small))(style);
}

/** A small sign at the upper right of the main drawing. */
export const beside = (main: Drawing, sign: Drawing) =>
  together(placed(main, 0.84, 104, 140), placed(filled(sign), 0.42, 204, 84));

export const slashed = (drawing: Drawing) => (style: Style) =>
  together(drawing, own(bar(32, 28, 224, 228, { light: 12, regular: 16, solid: 22 }[style])))(style);
