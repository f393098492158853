import { clamp } from '@/core/utils/numbers';

export type Box = { x: number; y: number; width: number; height: number };

/** Under its anchor, or above when there is more room there; along the anchor's outer edge; never outside `room`. */
export function placeMenu(anchor: Box, wanted: { width: number; height: number }, room: Box): Box {
  const width = Math.min(wanted.width, room.width);
  const height = Math.min(wanted.height, room.height);
  const below = room.y + room.height - (anchor.y + anchor.height);
  const goesBelow = below >= height || below >= anchor.y - room.y;
  const onTheRight = anchor.x + anchor.width / 2 > room.x + room.width / 2;
  return {
    x: clamp(onTheRight ? anchor.x + anchor.width - width : anchor.x, room.x, room.x + room.width - width),
    y: clamp(goesBelow ? anchor.y + anchor.height : anchor.y - height, room.y, room.y + room.height - height),
    width,
    height,
  };
}
