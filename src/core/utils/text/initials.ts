import { deburr } from './letters';

const PICTOGRAPH = /[#-9]\ufe0f?\u20e3|[\u{10000}-\u{10ffff}]|\u2139/gu;
const WORD = /\p{Lu}+(?!\p{Ll})|\p{Lu}?\p{Ll}+|\p{Lo}+|\d+/gu;

/** Of the first three words. */
export function initialsOf(name?: string | null): string {
  const letters = deburr((name ?? '').replace(PICTOGRAPH, '')).replace(/['’]/g, '');
  const initials = letters.match(WORD)?.map((word) => word.charAt(0)) ?? [];
  return initials.slice(0, 3).join('').toUpperCase();
}
