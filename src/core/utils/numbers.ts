/** Both ends included. */
export function getRandomInt(min: number, max: number): number {
  const lowest = Math.ceil(min);
  return lowest + Math.floor(Math.random() * (Math.floor(max) - lowest + 1));
}

/** `from`, `from + 1`, …, `to`. */
export function generateArray(from: number, to: number): number[] {
  return Array.from({ length: to - from + 1 }, (_, index) => from + index);
}
