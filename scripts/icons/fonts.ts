import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import svg2ttf from 'svg2ttf';
import svgpath from 'svgpath';
import { type Drawing, draw, type Style } from './drawing';
import { place, reach, toPath } from './outline';
import { PHOSPHOR } from './phosphor';
import { general, glyphicons, type OwnGlyph, quelva } from './table';

const EM = 1000;
const ASCENT = 850;
const FIRST_CODE = 0xe800;
/** Phosphor leaves a margin on its grid, where our sizes mean the glyph's own: it is cropped unless drawn on. */
const REACH = 112;
/** Written into each font too, so that it goes wherever the app does. */
const LICENCE = readFileSync(new URL('LICENSE', PHOSPHOR), 'utf8');

function glyph(name: string, [code, drawing, width = EM]: OwnGlyph, style: Style) {
  const outline = draw(drawing, style);
  const path = toPath(place(outline, width / 2 / Math.max(REACH, reach(outline)), width / 2, EM / 2));
  const uid = createHash('md5').update(name).digest('hex');
  return { uid, css: name, code, src: 'custom_icons', selected: true, svg: { path, width }, search: [name] };
}

/** A font in the configuration format of Fontello. */
function configuration(name: string, glyphs: Record<string, OwnGlyph>, style: Style = 'regular') {
  return {
    name,
    css_prefix_text: 'icon-',
    css_use_suffix: false,
    hinting: true,
    units_per_em: EM,
    ascent: ASCENT,
    glyphs: Object.entries(glyphs).map(([css, entry]) => glyph(css, entry, style)),
  };
}

type Configuration = ReturnType<typeof configuration>;

/** Names with the same drawing share one code point. */
function numbered(drawings: Record<string, Drawing>) {
  const distinct = [...new Set(Object.values(drawings))];
  return Object.fromEntries(
    Object.entries(drawings).map(([name, drawing]): [string, OwnGlyph] => [
      name,
      [FIRST_CODE + distinct.indexOf(drawing), drawing],
    ]),
  );
}

function toTrueType({ name, glyphs }: Configuration) {
  const elements = [...new Map(glyphs.map((entry) => [entry.code, entry])).values()].map(({ code, svg }) => {
    const path = svgpath(svg.path).scale(1, -1).translate(0, ASCENT).toString();
    return `<glyph unicode="&#${code};" horiz-adv-x="${svg.width}" d="${path}"/>`;
  });
  const face = `<font-face font-family="${name}" units-per-em="${EM}" ascent="${ASCENT}" descent="${ASCENT - EM}"/>`;
  const font = `<svg><defs><font id="${name}" horiz-adv-x="${EM}">${face}${elements.join('')}</font></defs></svg>`;
  // Without a date, the same table gives the same bytes.
  return Buffer.from(svg2ttf(font, { ts: 0, copyright: LICENCE }).buffer);
}

const glyphMap = ({ glyphs }: Configuration) => Object.fromEntries(glyphs.map(({ css, code }) => [css, code]));
const json = (value: unknown) => Buffer.from(`${JSON.stringify(value, null, 1)}\n`);

export const FONT_FOLDER = new URL('../../src/components/ui/icons/fonts/', import.meta.url);

/** Every file that the table makes, by its name. The app loads the glyph maps, not the outlines of the configurations. */
export function fontFiles() {
  const icons = (style: Style) => configuration(`icons-${style}`, numbered(general), style);
  const regular = icons('regular');
  const signs = configuration('glyphicons', glyphicons);
  const product = configuration('glyph-quelva', quelva);
  return {
    'LICENSE-phosphor.txt': Buffer.from(LICENCE),
    'icons-regular.ttf': toTrueType(regular),
    'icons-solid.ttf': toTrueType(icons('solid')),
    'icons-light.ttf': toTrueType(icons('light')),
    'glyphicons.ttf': toTrueType(signs),
    'quelva.ttf': toTrueType(product),
    'glyphicons.generated.json': json(signs),
    'quelva.generated.json': json(product),
    'glyphMaps.generated.json': json({
      general: glyphMap(regular),
      glyphicons: glyphMap(signs),
      quelva: glyphMap(product),
    }),
  };
}
