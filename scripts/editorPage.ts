import { writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { buildSync } from 'esbuild';

const inPage = (path: string) => fileURLToPath(new URL(`../src/components/editor/page/${path}`, import.meta.url));

export const generatedFile = inPage('editorScript.generated.ts');

/** The editor page's script as a module that exports it as text: the phone's engine keeps no source of functions. */
export function generateEditorScript(): string {
  const { outputFiles } = buildSync({
    entryPoints: [inPage('script/main.ts')],
    bundle: true,
    minify: true,
    format: 'iife',
    target: 'chrome100',
    write: false,
  });
  const script = JSON.stringify(outputFiles[0]?.text);
  return `// Written by \`npm run editor-page\` from the folder script/.\nexport const editorScript: string = ${script};\n`;
}

if (process.argv[1] === fileURLToPath(import.meta.url)) writeFileSync(generatedFile, generateEditorScript());
