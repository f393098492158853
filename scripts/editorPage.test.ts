/*
 * Generates the editor script in memory and compares it with the file on disk, which it leaves
 * untouched.
 */
import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { generatedFile, generateEditorScript } from './editorPage';

test("the editor page's script is current; `npm run editor-page` writes it anew", () => {
  expect(readFileSync(generatedFile, 'utf8')).toBe(generateEditorScript());
});
