/** Numbers between two bounds, the same ones for the same seed. */
export type Chance = (from?: number, to?: number) => number;

export function chanceOf(seed: number): Chance {
  let state = Math.imul(seed, 0x9e3779b1);
  return (from = 0, to = 1) => {
    state = (state + 0x6d2b79f5) | 0;
    let bits = Math.imul(state ^ (state >>> 15), state | 1);
    bits ^= bits + Math.imul(bits ^ (bits >>> 7), bits | 61);
    return from + (((bits ^ (bits >>> 14)) >>> 0) / 2 ** 32) * (to - from);
  };
}

export const clamp = (value: number) => Math.max(0, Math.min(1, value));

/** From 0 to 1, softly, as the value goes from one bound to the other. */
export function ease(from: number, to: number, value: number) {
  const part = clamp((value - from) / (to - from));
  return part * part * (3 - 2 * part);
}

export type Noise = (x: number, y: number, octaves?: number) => number;

/** A smooth field around 0, within ±1. Each octave adds finer detail. */
export function noiseOf(chance: Chance): Noise {
  const grid = Float32Array.from({ length: 64 * 64 }, () => chance(-0.5, 0.5));
  const at = (column: number, row: number) => grid[((row & 63) << 6) | (column & 63)] ?? 0;
  return (x, y, octaves = 1) => {
    let sum = 0;
    for (let scale = 1, octave = 0; octave < octaves; octave++, scale *= 2) {
      const u = x * scale + octave * 7.3;
      const v = y * scale + octave * 3.7;
      const column = Math.floor(u);
      const row = Math.floor(v);
      const across = ease(0, 1, u - column);
      const upper = at(column, row) * (1 - across) + at(column + 1, row) * across;
      const lower = at(column, row + 1) * (1 - across) + at(column + 1, row + 1) * across;
      sum += (upper + (lower - upper) * ease(0, 1, v - row)) / scale;
    }
    return sum;
  };
}
