import { useState } from 'react';
import { useWindowDimensions } from 'react-native';

const TILE = 120;
const ICON_OFFSET = 5;

export function iconGrid(width: number) {
  // A column that nearly fits is let in, and all tiles give up a little for it.
  const squeezed = width % TILE > TILE * 0.8;
  const resizeFactor = squeezed ? 0.12 : 0;
  const numColumns = Math.floor(width / TILE) + (squeezed ? 1 : 0);
  const iconSize = TILE - TILE * resizeFactor;
  return {
    numColumns,
    iconSize,
    resizeFactor,
    /** A square that holds a tile and its margins. Where the columns are narrower, it shrinks both ways. */
    cellSize: Math.min(iconSize + 2 * ICON_OFFSET, Math.floor(width / numColumns) || iconSize),
  };
}

/** Sizes a grid of icons to the window. Lists key themselves by the columns. */
export function useColumnScreenIcons() {
  const { width } = useWindowDimensions();
  const [lastWidth, setLastWidth] = useState(width);
  if (width !== 0 && width !== lastWidth) setLastWidth(width);
  return { ICON_OFFSET, ...iconGrid(lastWidth) };
}
