import { clamp } from './chance';

/** 0xRRGGBB. */
export type Colour = number;

export function mix(from: Colour, to: Colour, part: number): Colour {
  const share = Math.round(clamp(part) * 256);
  const redAndBlue = ((from & 0xff00ff) * (256 - share) + (to & 0xff00ff) * share) >>> 8;
  const green = ((from & 0xff00) * (256 - share) + (to & 0xff00) * share) >>> 8;
  return (redAndBlue & 0xff00ff) | (green & 0xff00);
}

/** The height of a line at each point. Everything measures from 0 to 1, from the top left corner. */
export type Line = (x: number) => number;

type Ink = Colour | ((x: number, y: number) => Colour);

/** A square to paint on, from the back to the front. */
export class Sheet {
  readonly size: number;
  readonly #pixels: Int32Array;

  constructor(size: number) {
    this.size = size;
    this.#pixels = new Int32Array(size * size);
  }

  #put(column: number, row: number, colour: Colour, cover: number) {
    const at = row * this.size + column;
    this.#pixels[at] = cover >= 1 ? colour : mix(this.#pixels[at] ?? 0, colour, cover);
  }

  colourAt(x: number, y: number): Colour {
    const last = this.size - 1;
    return this.#pixels[Math.round(clamp(y) * last) * this.size + Math.round(clamp(x) * last)] ?? 0;
  }

  /** Everything between a line and `bottom`. The ink also learns how deep under the line it is. */
  under(line: Line, bottom: number, ink: (x: number, y: number, depth: number) => Colour) {
    const { size } = this;
    const tops = Float32Array.from({ length: size }, (_, column) => line(column / size) * size);
    for (let row = Math.max(0, Math.floor(Math.min(...tops))); row < Math.min(1, bottom) * size; row++) {
      for (let column = 0; column < size; column++) {
        const cover = row + 1 - (tops[column] ?? 0);
        if (cover > 0) this.#put(column, row, ink(column / size, row / size, cover / size), cover);
      }
    }
  }

  /** An upright figure: `edges` gives its left and right edge as `part` goes from 0 at its top to 1 at its foot. */
  figure(top: number, foot: number, edges: (part: number) => [number, number], ink: Ink, opacity = 1) {
    const { size } = this;
    for (let row = Math.max(0, Math.floor(top * size)); row < Math.min(1, foot) * size; row++) {
      const [left, right] = edges(clamp(((row + 0.5) / size - top) / (foot - top)));
      const tall = Math.min(row + 1, foot * size) - Math.max(row, top * size);
      for (let column = Math.max(0, Math.floor(left * size)); column < Math.min(1, right) * size; column++) {
        const wide = Math.min(column + 1, right * size) - Math.max(column, left * size);
        const colour = typeof ink === 'number' ? ink : ink(column / size, row / size);
        this.#put(column, row, colour, wide * tall * opacity);
      }
    }
  }

  oval(x: number, y: number, rx: number, ry: number, ink: Ink, opacity = 1) {
    const edges = (part: number): [number, number] => {
      const half = rx * 2 * Math.sqrt(part * (1 - part));
      return [x - half, x + half];
    };
    this.figure(y - ry, y + ry, edges, ink, opacity);
  }

  /** Four bytes a pixel: red, green, blue and one unused. */
  toBytes() {
    const bytes = Buffer.alloc(this.#pixels.length * 4);
    const view = new DataView(bytes.buffer, bytes.byteOffset);
    for (let at = 0; at < this.#pixels.length; at++) view.setInt32(at * 4, (this.#pixels[at] ?? 0) << 8);
    return bytes;
  }
}
