// Adds or changes texts in all three tables at once, so that they never drift apart:
//   npm run text KEY "español" "English" "português"
//   npm run text < rows.tsv      (the same four columns, one row a line)
import { readFileSync, writeFileSync } from 'node:fs';

const given = process.argv.slice(2);
const rows = given.length
  ? [given]
  : readFileSync(0, 'utf8')
      .split('\n')
      .filter(Boolean)
      .map((line) => line.split('\t'));

const incomplete = rows.find((row) => row.length !== 4);
if (incomplete) throw new Error(`A text needs its key and three languages: ${incomplete.join(' | ')}`);

['es', 'en', 'pt'].forEach((language, column) => {
  const file = new URL(`../src/i18n/tables/${language}.json`, import.meta.url);
  const table = JSON.parse(readFileSync(file, 'utf8'));
  for (const [key = '', ...texts] of rows) table[key] = texts[column];
  const sorted = Object.entries(table).sort(([a], [b]) => (a < b ? -1 : 1));
  writeFileSync(file, `${JSON.stringify(Object.fromEntries(sorted), null, 2)}\n`);
});
