/** From the board's top left corner. */
export type Finger = { x: number; y: number };

export type ListShape = {
  /** Where its cards begin when it is not scrolled. */
  top: number;
  scrollY: number;
  heights: readonly number[];
};

export type Strip = {
  /** From one list's left edge to the next one's. */
  pitch: number;
  scrollX: number;
};

export const listAt = ({ pitch, scrollX }: Strip, { x }: Finger) => Math.floor((x + scrollX) / pitch);

/** The card under the finger, and where its top edge is. */
export function cardAt({ top, scrollY, heights }: ListShape, { y }: Finger) {
  let edge = top - scrollY;
  for (const [index, height] of heights.entries()) {
    if (y >= Math.max(edge, top) && y < edge + height) return { index, top: edge };
    edge += height;
  }
}

/**
 * The slot for a card whose top edge is at `y`, among the list's other cards. They count as if no gap were open, or
 * opening one would move the border that was just crossed, and the gap would jump to and fro.
 */
export function slotAt({ top, scrollY, heights }: ListShape, y: number): number {
  let edge = top - scrollY;
  for (const [index, height] of heights.entries()) {
    if (y < edge + height / 2) return index;
    edge += height;
  }
  return heights.length;
}

/** How far the strip is scrolled on each page: the list before stays a little in view. */
export const pageOffset = (page: number, pitch: number, width: number) =>
  Math.max(0, page * pitch - (width - pitch) / 4);

const BAND = 50;

/** -1 or 1 within a band's width of either end, and beyond it. */
export const bandAt = (place: number, start: number, end: number) =>
  place > end - BAND ? 1 : place < start + BAND ? -1 : 0;
