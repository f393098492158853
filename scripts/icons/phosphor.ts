/*
 * Reads an icon's SVG file from the installed Phosphor package and returns the data of its paths
 * as one string.
 */
import { readFileSync } from 'node:fs';

export const PHOSPHOR = new URL('../../node_modules/@phosphor-icons/core/', import.meta.url);

export type PhosphorWeight = 'light' | 'regular' | 'bold' | 'fill';

/** The outline of a free drawing, on its grid of 256 × 256. */
export function phosphorPath(name: string, weight: PhosphorWeight) {
  // The regular weight has no suffix: `assets/regular/house.svg`, but
  // `assets/fill/house-fill.svg`.
  const file = `assets/${weight}/${name}${weight === 'regular' ? '' : `-${weight}`}.svg`;
  const svg = readFileSync(new URL(file, PHOSPHOR), 'utf8');
  // Just the `d` attributes are read below, so a circle or a rectangle would vanish from the icon
  // without a word.
  if (/<(?!\/?svg|path)/.test(svg)) throw new Error(`${file} holds shapes other than paths`);
  // A leading `m` counts from the current point, which after joining is where the previous path
  // ended. `M0,0` puts it back at the origin.
  return [...svg.matchAll(/ d="([^"]+)"/g)].map(([, path]) => path?.replace(/^m/, 'M0,0m')).join('');
}
