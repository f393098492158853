export const sum = (heights: readonly number[]) => heights.reduce((total, height) => total + height, 0);

/** Where the row `from` lands after moving by `distance`: it passes each row whose middle its leading edge crosses. */
export function dropIndex(heights: readonly number[], from: number, distance: number) {
  const direction = Math.sign(distance);
  let index = from;
  let left = Math.abs(distance);
  for (
    let next = heights[index + direction];
    next !== undefined && left > next / 2;
    next = heights[index + direction]
  ) {
    left -= next;
    index += direction;
  }
  return index;
}

export function moveItem<Item>(items: readonly Item[], from: number, to: number) {
  const moved = [...items];
  moved.splice(to, 0, ...moved.splice(from, 1));
  return moved;
}
