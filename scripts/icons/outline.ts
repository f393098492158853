import svgpath from 'svgpath';

type Point = [x: number, y: number];
/** From its first point to its last: straight with two points, a cubic curve with four. */
type Segment = Point[];
/** Closed contours, filled by the non-zero rule. */
export type Outline = Segment[][];

export function parse(path: string): Outline {
  const outline: Outline = [];
  svgpath(path)
    .abs()
    .unshort()
    .unarc()
    .iterate(([command, ...numbers], _index, x, y) => {
      const [a = 0, b = 0, c = 0, d = 0, e = 0, f = 0] = numbers;
      const add = (...points: Point[]) => outline.at(-1)?.push([[x, y], ...points]);
      if (command === 'M') outline.push([]);
      else if (command === 'L') add([a, b]);
      else if (command === 'H') add([a, y]);
      else if (command === 'V') add([x, a]);
      else if (command === 'C') add([a, b], [c, d], [e, f]);
      else if (command === 'Q') add([(x + 2 * a) / 3, (y + 2 * b) / 3], [(c + 2 * a) / 3, (d + 2 * b) / 3], [c, d]);
    });
  const contours = outline.filter((contour) => contour.length > 0);
  const polygons = contours.map(trace);
  // With all shapes turning one way and their holes the other, outlines laid together unite and a reversed one cuts.
  return contours.flatMap((contour, index) => {
    const polygon = trace(contour);
    const around = polygons.filter((other, at) => at !== index && contains(other, polygon[2] ?? [0, 0]));
    const isHole = around.length % 2 === 1;
    return area(polygon) < 0 === isHole ? [contour] : reverse([contour]);
  });
}

export const reverse = (outline: Outline): Outline =>
  outline.map((contour) => contour.map((segment) => [...segment].reverse()).reverse());

export const move = (outline: Outline, to: (point: Point) => Point): Outline =>
  outline.map((contour) => contour.map((segment) => segment.map(to)));

/** Scales an outline about the middle of its grid and puts that middle at x, y. */
export const place = (outline: Outline, scale: number, x: number, y: number) =>
  move(outline, ([px, py]) => [(px - 128) * scale + x, (py - 128) * scale + y]);

/** How far an outline reaches from the middle of its grid, along either axis. */
export const reach = (outline: Outline) =>
  Math.max(...outline.flatMap(trace).flatMap(([x, y]) => [Math.abs(x - 128), Math.abs(y - 128)]));

export function toPath(outline: Outline) {
  const print = (points: Point[]) => points.flatMap((point) => point.map(Math.round)).join(' ');
  const draw = (segment: Segment) => `${segment.length === 2 ? 'L' : 'C'}${print(segment.slice(1))}`;
  return outline.map((contour) => `M${print(contour.flat().slice(0, 1))}${contour.map(draw).join('')}Z`).join('');
}

function trace(contour: Segment[]): Point[] {
  return contour.flatMap((segment) => [0, 0.25, 0.5, 0.75, 1].map((t) => pointAt(segment, t)));
}

function pointAt(points: Point[], t: number): Point {
  if (points.length < 2) return points[0] ?? [0, 0];
  const [[x1, y1], [x2, y2]] = [pointAt(points.slice(0, -1), t), pointAt(points.slice(1), t)];
  return [x1 + (x2 - x1) * t, y1 + (y2 - y1) * t];
}

const edges = (polygon: Point[]) =>
  polygon.map((from, index) => [from, polygon[index + 1] ?? polygon[0] ?? from] as const);

const area = (polygon: Point[]) => edges(polygon).reduce((sum, [[x1, y1], [x2, y2]]) => sum + x1 * y2 - x2 * y1, 0);

function contains(polygon: Point[], [x, y]: Point) {
  const crossed = edges(polygon).filter(
    ([[x1, y1], [x2, y2]]) => y1 > y !== y2 > y && x < x1 + ((y - y1) * (x2 - x1)) / (y2 - y1),
  );
  return crossed.length % 2 === 1;
}
