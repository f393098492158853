import type { GlyphName } from '@/components/ui/icons/glyphs';
import { AppColors, type ColorName } from '@/components/ui/theme';

export const extensionesImagenes = ['png', 'jpg', 'jpeg', 'gif', 'bmp', 'heic', 'webp'];

/** The kinds whose preview on the server is a picture of the file. */
export const extensionesPrevisualizacion = ['pdf', 'png', 'jpg', 'jpeg', 'gif', 'bmp', 'webp'];

const KINDS: [icon: GlyphName, color: ColorName, extensions: string][] = [
  ['file-music', 'fileAudio', 'm4a ogg mp3 wav'],
  ['file-audio', 'fileAudio', 'aac'],
  ['file-image', 'fileImage', extensionesImagenes.join(' ')],
  ['file-lines', 'fileText', 'txt rtf ics'],
  ['file-word', 'fileText', 'doc docx odt'],
  ['file-excel', 'fileExcel', 'xls xlsx xml csv'],
  ['file-powerpoint', 'filePresentation', 'ppt pptx'],
  ['file-video', 'fileVideo', 'avi mp4 flv webm mov ogv 3gp'],
  ['file-zipper', 'fileZip', 'zip tar targz gz 7z apk'],
  ['file-code', 'fileCode', 'js java c php html json'],
  ['file-pdf', 'filePdf', 'pdf'],
];

/** Other spellings of one MIME type, by the usual one. Written out, so that an icon needs no database of types. */
// biome-ignore format: a table
const SPELLINGS = {
  bmp: 'dib', doc: 'dot', html: 'htm shtml', jpg: 'jpeg jpe', json: 'map topojson', m4a: 'mp4a m4b f4a f4b',
  mov: 'qt', mp3: 'mpga mp2 mp2a m2a m3a', mp4: 'm4v mp4v mpg4 f4v f4p', mpg: 'mpeg mpe m1v m2v', ogg: 'oga opus spx',
  ppt: 'pps pot', tif: 'tiff', txt: 'text conf def list log in ini', xls: 'xlm xla xlc xlt xlw', xml: 'xsl xsd rng',
};

/** The glyph and the colour that show a file's kind. */
export function getTypeFile(given?: string | null): { extension: string; iconName: GlyphName; color: string } {
  const lower = given?.toLowerCase() ?? '';
  const extension = Object.entries(SPELLINGS).find(([, others]) => others.split(' ').includes(lower))?.[0] ?? lower;
  const [iconName, color] =
    KINDS.find(([, , all]) => all.split(' ').includes(extension)) ?? (['file', 'primary'] as const);
  return { extension, iconName, color: AppColors[color] };
}
