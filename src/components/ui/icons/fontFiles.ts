/*
 * Ties each icon font family to its font file. `IconFamily` is derived from the keys, so a new
 * entry widens the type too.
 */
import glyphicons from './fonts/glyphicons.ttf';
import light from './fonts/icons-light.ttf';
import regular from './fonts/icons-regular.ttf';
import solid from './fonts/icons-solid.ttf';
import quelva from './fonts/quelva.ttf';

/** The icon fonts, by family. */
export const iconFontFiles = {
  'icons-regular': regular,
  'icons-solid': solid,
  'icons-light': light,
  glyphicons,
  'glyph-quelva': quelva,
};

export type IconFamily = keyof typeof iconFontFiles;
