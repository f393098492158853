/*
 * Generates the fonts anew in memory and compares them with the files on disk, then checks the
 * table itself for empty drawings and clashing codes.
 */
import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { draw } from './drawing';
import { FONT_FOLDER, fontFiles } from './fonts';
import { general, glyphicons, quelva } from './table';

test('the fonts that ship hold every name of the table', () => {
  const stale = Object.entries(fontFiles()).filter(
    ([name, content]) => !content.equals(readFileSync(new URL(name, FONT_FOLDER))),
  );
  expect(
    stale.map(([name]) => name),
    'run `npm run icons`',
  ).toEqual([]);
});

test('no name has an empty drawing', () => {
  // Own glyphs are stored as code and drawing, so the drawing is taken out to match the entries of
  // general.
  const own = Object.entries({ ...glyphicons, ...quelva }).map(([name, [, drawing]]) => [name, drawing] as const);
  const empty = [...Object.entries(general), ...own].filter(([, drawing]) =>
    (['regular', 'solid', 'light'] as const).some((style) => draw(drawing, style).length === 0),
  );
  expect(empty.map(([name]) => name)).toEqual([]);
});

// The general table is left out, since there names with the same drawing share a code on purpose.
test.each([glyphicons, quelva])('no two glyphs of an own font share a code point', (font) => {
  const codes = Object.values(font).map(([code]) => code);
  expect(new Set(codes).size).toBe(codes.length);
});
