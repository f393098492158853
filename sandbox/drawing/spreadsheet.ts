/*
 * Writes a small workbook by hand: `spreadsheet` builds the XML parts as text and `zip` packs them
 * into an uncompressed archive. The archive holds the entries one after another, then a directory
 * that repeats their details with their positions, then a closing record that says where the
 * directory starts.
 */
import { crc32 } from 'node:zlib';
import { escapeHtml } from '../core/reply';

export const XLSX_TYPE = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';

const SCHEMAS = 'http://schemas.openxmlformats.org';

/** Little-endian numbers of two or four bytes. */
const numbers = (size: 2 | 4, ...values: number[]) =>
  Buffer.from((size === 2 ? Uint16Array : Uint32Array).from(values).buffer);

/** An archive whose entries are stored as they are. */
export function zip(entries: Record<string, string | Buffer>) {
  const stored: Buffer[] = [];
  const directory: Buffer[] = [];
  let offset = 0;
  for (const [path, content] of Object.entries(entries)) {
    const [name, bytes] = [Buffer.from(path), Buffer.from(content)];
    // Goes into both headers of an entry, which must agree. The two sizes are the same, as nothing
    // is compressed, and the name is counted in bytes and not in characters: `ñ` takes two.
    const about = [
      numbers(2, 20, 0x800, 0, 0, 33),
      numbers(4, crc32(bytes), bytes.length, bytes.length),
      numbers(2, name.length, 0),
    ];
    const entry = Buffer.concat([numbers(4, 0x04034b50), ...about, name, bytes]);
    directory.push(
      Buffer.concat([
        numbers(4, 0x02014b50),
        numbers(2, 20),
        ...about,
        numbers(2, 0, 0, 0),
        numbers(4, 0, offset),
        name,
      ]),
    );
    stored.push(entry);
    // Moves on only after the directory has noted where this entry starts.
    offset += entry.length;
  }
  const listing = Buffer.concat(directory);
  const end = [
    numbers(4, 0x06054b50),
    numbers(2, 0, 0, stored.length, stored.length),
    numbers(4, listing.length, offset),
    numbers(2, 0),
  ];
  return Buffer.concat([...stored, listing, ...end]);
}

/**
 * The workbook refers to its sheet by the same `r1`. The target is relative to the folder of the
 * part that the relation belongs to, hence `sheet.xml` without `xl/`.
 */
const relation = (type: string, target: string) =>
  `<Relationships xmlns="${SCHEMAS}/package/2006/relationships"><Relationship Id="r1" Type="${SCHEMAS}/officeDocument/2006/relationships/${type}" Target="${target}"/></Relationships>`;

/** A workbook of one sheet of texts. */
export function spreadsheet(rows: string[][]) {
  // An inline string keeps the text in its cell, so no table of shared strings is needed and `12`
  // stays a text.
  const cell = (text: string) => `<c t="inlineStr"><is><t>${escapeHtml(text)}</t></is></c>`;
  const main = `xmlns="${SCHEMAS}/spreadsheetml/2006/main"`;
  return zip({
    '[Content_Types].xml': `<Types xmlns="${SCHEMAS}/package/2006/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Override PartName="/xl/workbook.xml" ContentType="${XLSX_TYPE}.main+xml"/><Override PartName="/xl/sheet.xml" ContentType="${XLSX_TYPE.replace(/sheet$/, 'worksheet')}+xml"/></Types>`,
    '_rels/.rels': relation('officeDocument', 'xl/workbook.xml'),
    'xl/_rels/workbook.xml.rels': relation('worksheet', 'sheet.xml'),
    'xl/workbook.xml': `<workbook ${main} xmlns:r="${SCHEMAS}/officeDocument/2006/relationships"><sheets><sheet name="Hoja 1" sheetId="1" r:id="r1"/></sheets></workbook>`,
    'xl/sheet.xml': `<worksheet ${main}><sheetData>${rows.map((row) => `<row>${row.map(cell).join('')}</row>`).join('')}</sheetData></worksheet>`,
  });
}
