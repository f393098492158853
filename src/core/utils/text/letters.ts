import latinize from 'latinize';

// The library would also spell Cyrillic in Latin letters, so it is only shown the Latin blocks.
const LATIN = /[\u00c0-\u02af\u1d00-\u1eff\u2090-\u209c\u2184\u2c60-\u2c7f\ua720-\ua7ff\ufb00-\ufb06]+/g;

/** Latin letters with diacritics and Latin ligatures in plain ASCII: the folding of every search box. */
function transliterate(text: string): string {
  return text.replace(LATIN, (letters) => latinize(letters));
}

const SPECIAL_LETTERS: Record<string, string> = { Æ: 'Ae', Œ: 'Oe', Þ: 'Th', ĸ: 'k', ŉ: "'n", Ŋ: 'N', ŋ: 'n', ſ: 's' };

/** Latin-1 and Latin Extended-A letters as basic ones, without combining marks: the folding of mention handles. */
export function deburr(text: string): string {
  return text
    .replace(/[\u00c0-\u017f]/g, (letter) => SPECIAL_LETTERS[letter] ?? latinize(letter))
    .replace(/[\u0300-\u036f]|[\u20d0-\u20ff]|[\ufe20-\ufe2f]/g, '');
}

/** What a mention's handle keeps of a name. */
export function cleanHandle(text: string): string {
  return deburr(text).replace(/[.,;:()¿?!¡"'$[\]]/g, '');
}

export function sanitizeTextToSearch(text: string | null | undefined): string {
  return transliterate((text ?? '').toLowerCase());
}

/** Names chosen by other people become local paths: the result can't leave its folder or hide in it. */
export function normalizeFileName(name: string): string {
  return transliterate(name.normalize('NFD').replace(/[\u0300-\u036f]/g, '')).replace(/^\.|[ /\\\p{Cc}]/gu, '_');
}

/** Raises the first letter of each word when it is plain ASCII; nothing is lowered. */
export function capitalizeName(text: string | null | undefined): string {
  return (text ?? '').replace(/(?:^|\s)\w/g, (start) => start.toUpperCase());
}

/** A capital, and all else in lower case. */
export const sentenceCase = (text: string) => text.charAt(0).toUpperCase() + text.slice(1).toLowerCase();
