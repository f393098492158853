/** Both ends included. */
export function getRandomInt(min: number, max: number): number {
  const lowest = Math.ceil(min);
  return lowest + Math.floor(Math.random() * (Math.floor(max) - lowest + 1));
}

/** `from`, `from + 1`, …, `to`. */
export function generateArray(from: number, to: number): number[] {
  return Array.from({ length: to - from + 1 }, (_, index) => from + index);
}

/** `least` wins where the two limits cross. */
export const clamp = (value: number, least: number, most: number) => Math.max(least, Math.min(value, most));

/** A count for a badge that has room for two digits. */
export const cappedCount = (count: number) => (count > 99 ? '+99' : count);
