/*
 * Picks colours from the palettes by text or by name, falling back to the primary colour, and
 * re-exports the channel and palette helpers so that callers need one import.
 */
import { type Palette, palette, pasteles } from './color/palettes';
import { AppColors } from './theme';

export * from './color/channels';
export * from './color/palettes';

const PASTEL_COLORS = Object.values(pasteles);

/** A colour that is the same for the same text on every device. */
export function strToColorTable(key = '', colors: readonly string[] = PASTEL_COLORS): string {
  let hash = 0;
  for (let index = 0; index < key.length; index++) hash += key.charCodeAt(index) * 2;
  // An empty list makes the remainder NaN, which finds nothing and so gives the primary colour.
  return colors[hash % colors.length] ?? AppColors.primary;
}

export function getFolderColor(key?: string | null): string {
  // Searching the entries rather than indexing keeps inherited names such as 'constructor' from
  // matching.
  return Object.entries(palette).find(([name]) => name === key)?.[1] ?? AppColors.primary;
}

export function getPaleteValues(colors?: Palette | null): string[] {
  return Object.values(colors ?? {});
}
