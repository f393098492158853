const LINES_ON_PAGE = 42;

/** The standard fonts take Windows' western letters, which are Latin-1 and a few more. */
const literal = (text: string) =>
  `(${text
    .replace(/[\\()]/g, '\\$&')
    .replaceAll('€', '\x80')
    .replace(/[^ -ÿ]/g, ' ')})`;

/** A document of a title and lines of text, on as many A4 pages as they need. */
export function textPdf(title: string, lines: string[]) {
  const pages = Array.from({ length: Math.max(1, Math.ceil(lines.length / LINES_ON_PAGE)) }, (_, page) => {
    const shown = lines.slice(page * LINES_ON_PAGE, (page + 1) * LINES_ON_PAGE);
    return `BT /F 18 Tf 56 780 Td ${literal(title)} Tj /F 11 Tf 0 -14 Td 17 TL ${shown.map((line) => `${literal(line)} '`).join(' ')} ET`;
  });
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Count ${pages.length} /Kids [${pages.map((_, page) => `${4 + page * 2} 0 R`).join(' ')}] >>`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>',
    ...pages.flatMap((content, page) => [
      `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Resources << /Font << /F 3 0 R >> >> /Contents ${5 + page * 2} 0 R >>`,
      `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
    ]),
  ];
  let body = '%PDF-1.4\n';
  const offsets = objects.map((object, index) => {
    const offset = body.length;
    body += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(offset).padStart(10, '0')} 00000 n \n`;
  });
  const size = objects.length + 1;
  const end = `xref\n0 ${size}\n0000000000 65535 f \n${offsets.join('')}trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${body.length}\n%%EOF\n`;
  return Buffer.from(body + end, 'latin1');
}
