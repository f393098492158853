import { readFileSync } from 'node:fs';
import path from 'node:path';
import { escapeHtml } from '../../core/reply';
import { box, everywhere, type Layer, paint } from '../../drawing/canvas';
import { landscape } from '../../drawing/landscape/landscape';
import { spreadsheet, zip } from '../../drawing/spreadsheet';
import { textPdf } from '../../drawing/textPdf';

const LINES = [
  'Vivienda unifamiliar junto al lago de Sanabria.',
  'La planta baja reúne la cocina, el comedor y el estar en torno al patio.',
  'Los muros son de granito de la zona y la cubierta, de pizarra.',
  'Superficie construida: 214 m². Plazo de ejecución: catorce meses.',
];
const ROWS = [
  ['Capítulo', 'Importe'],
  ['Cimentación', '18.400'],
  ['Estructura', '52.150'],
  ['Cubierta', '21.900'],
];
const LINES_ON_PAGE = 42;
const OPEN_XML = 'http://schemas.openxmlformats.org';

const drawn = new Map<string, Buffer>();

function once(key: string, draw: () => Buffer) {
  const bytes = drawn.get(key) ?? draw();
  drawn.set(key, bytes);
  return bytes;
}

/** Stands for a page of any document: the sandbox cannot draw real ones. */
export const pagePicture = (page: number) =>
  once(`page ${page % 3}`, () => {
    const line = (top: number, length: number, height: number, colour: number): Layer => [
      box(10 + length / 2, top, length, height, 0.5),
      colour,
    ];
    const text = Array.from({ length: 24 }, (_, row) => row).filter((row) => row % 6 !== 5);
    return paint(476, 674, [
      [everywhere, 0xffffff],
      line(13, 46, 3.2, 0x17233d),
      ...text.map((row) =>
        line(24 + row * 4, row % 6 === 4 ? 30 + ((row * 7 + (page % 3) * 13) % 35) : 80, 1.2, 0xc5cbd3),
      ),
    ]);
  });

const floorPlan = () => {
  const room = (x: number, y: number, width: number, height: number, colour: number): Layer[] => [
    [box(x, y, width, height, 0), 0x17233d],
    [box(x, y, width - 2, height - 2, 0), colour],
  ];
  return paint(640, 480, [
    [everywhere, 0xffffff],
    ...room(28, 26, 36, 32, 0xf6ead3),
    ...room(68, 22, 46, 24, 0xe4eef6),
    ...room(28, 53, 36, 24, 0xe4eef6),
    ...room(68, 49, 46, 32, 0xdcefdc),
  ]);
};

const officePackage = (part: string, type: string, xml: string) =>
  zip({
    '[Content_Types].xml': `<Types xmlns="${OPEN_XML}/package/2006/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Override PartName="/${part}" ContentType="application/vnd.openxmlformats-officedocument.${type}.main+xml"/></Types>`,
    '_rels/.rels': `<Relationships xmlns="${OPEN_XML}/package/2006/relationships"><Relationship Id="r1" Type="${OPEN_XML}/officeDocument/2006/relationships/officeDocument" Target="${part}"/></Relationships>`,
    [part]: xml,
  });

/** A tone of that many seconds, at 8,000 bytes a second. */
function tone(seconds: number) {
  const samples = Buffer.alloc(
    seconds * 8000,
    Buffer.from(Array.from({ length: 20 }, (_, at) => 128 + 20 * Math.sin((at * Math.PI) / 10))),
  );
  const head = Buffer.from(
    '524946460000000057415645666d74201000000001000100401f0000401f0000010008006461746100000000',
    'hex',
  );
  head.writeUInt32LE(36 + samples.length, 4);
  head.writeUInt32LE(samples.length, 40);
  return Buffer.concat([head, samples]);
}

const page = (title: string) => `<h1>${escapeHtml(title)}</h1><p>${LINES.join(' ')}</p>
<p><a href="https://www.example.org/sanabria">El lago de Sanabria</a></p>
<script>document.body.textContent = 'El guion se ha ejecutado'</script>`;

/** Real content for a file of that name, by its extension. `length` is a PDF's pages or a sound's seconds. */
export function demoContent(name: string, length = 1): Buffer {
  const { name: title, ext } = path.parse(name);
  const paragraphs = [title, ...LINES].map((line) => `<p><r><t>${escapeHtml(line)}</t></r></p>`).join('');
  const scene = [...name].reduce((sum, letter) => sum + letter.charCodeAt(0), 0) % 6;
  const makers: Record<string, () => Buffer | string> = {
    '.pdf': () =>
      textPdf(
        title,
        Array.from({ length: LINES_ON_PAGE * length }, (_, at) => LINES[at % 5] ?? ''),
      ),
    '.jpg': () => once(`scene ${scene}`, () => landscape(scene, 480)),
    '.png': () => once('plan', floorPlan),
    '.xlsx': () => spreadsheet(ROWS),
    '.docx': () =>
      officePackage(
        'word/document.xml',
        'wordprocessingml.document',
        `<document xmlns="${OPEN_XML}/wordprocessingml/2006/main"><body>${paragraphs}</body></document>`,
      ),
    '.pptx': () =>
      officePackage(
        'ppt/presentation.xml',
        'presentationml.presentation',
        `<presentation xmlns="${OPEN_XML}/presentationml/2006/main"><notesSz cx="6858000" cy="9144000"/></presentation>`,
      ),
    '.zip': () => zip({ 'Léeme.txt': LINES.join('\n') }),
    '.webm': () => readFileSync(path.join(import.meta.dirname, 'demoVideo.webm')),
    '.mp3': () => readFileSync(path.join(import.meta.dirname, 'demoSound.mp3')),
    '.wav': () => once(`tone ${length}`, () => tone(length)),
    '.csv': () => ROWS.map((row) => row.join(';')).join('\n'),
    '.json': () => JSON.stringify({ status: 'OK', capitulos: ROWS.slice(1) }),
    '.html': () => page(title),
    '.eml': () =>
      `<p><b>De:</b> ayuntamiento@galende.example<br><b>Asunto:</b> ${escapeHtml(title)}</p><p>${LINES.join('<br>')}</p>`,
  };
  const content = makers[ext.toLowerCase()]?.() ?? LINES.join('\n');
  return typeof content === 'string' ? Buffer.from(content) : content;
}
