// Builds the icon fonts from table.ts: `npm run icons`.
import { mkdirSync, writeFileSync } from 'node:fs';
import { FONT_FOLDER, fontFiles } from './fonts';

mkdirSync(FONT_FOLDER, { recursive: true });
for (const [name, content] of Object.entries(fontFiles())) writeFileSync(new URL(name, FONT_FOLDER), content);
