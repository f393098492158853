import glyphMaps from './fonts/glyphMaps.generated.json';

// A name that is missing here is added in scripts/icons/table.ts.
export type IconName = keyof typeof glyphMaps.general;
export type GlyphiconName = keyof typeof glyphMaps.glyphicons;
export type QuelvaGlyphName = keyof typeof glyphMaps.quelva;
export type GlyphName = IconName | GlyphiconName | QuelvaGlyphName;
export type IconFont = keyof typeof glyphMaps;

const UNKNOWN = 'circle-question';
const FONTS = ['general', 'glyphicons', 'quelva'] as const;

function codeOf(font: IconFont, name: string) {
  const codes: Record<string, number> = glyphMaps[font];
  return Object.hasOwn(codes, name) ? codes[name] : undefined;
}

/** Where a glyph lies: in the font asked for, else in the first that holds it. No name ever draws a box. */
export function findGlyph(name: string, asked?: IconFont): { font: IconFont; code: number } {
  // The product's glyphs are never borrowed by a reader that was told another font.
  for (const font of asked ? ([asked, 'general', 'glyphicons'] as const) : FONTS) {
    const code = codeOf(font, name);
    if (code) return { font, code };
  }
  return { font: 'general', code: glyphMaps.general[UNKNOWN] };
}
