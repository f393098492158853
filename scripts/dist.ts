import path from 'node:path';
import { fileURLToPath } from 'node:url';

export const projectRoot = fileURLToPath(new URL('..', import.meta.url));

export type Target = 'web' | 'gallery' | 'android' | 'blank' | 'bench';

/** Where a build lies. QUELVA_DIST lets several builds of one tree run side by side. */
export const distOf = (target: Target) => path.resolve(projectRoot, process.env.QUELVA_DIST || 'dist', target);
