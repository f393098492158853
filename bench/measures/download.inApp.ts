/*
 * Replaces the file download with one that reports 5000 chunks at once, then counts how often the
 * store notified its subscribers while they came in. The figure shows whether progress is thinned
 * out before it reaches the store.
 */
import { getStore } from '@/core/store/store';
import { handeDownloadFile } from '@/features/files/download/downloads';
import { files } from '@/platform/files';
import { count, type InAppMeasure } from '../measure';

const REPORTS = 5000;
const CHUNK = 10_000;

export const measure: InAppMeasure = async () => {
  const store = getStore();
  let dispatches = 0;
  // A phone reports every chunk, a browser on this machine hardly any.
  files.download = async ({ to, onProgress }) => {
    // Subscribed just around the loop, so what the download dispatches before and after its
    // reports is not counted.
    const stop = store.subscribe(() => dispatches++);
    for (let report = 1; report <= REPORTS; report++) onProgress?.(report * CHUNK, REPORTS * CHUNK);
    stop();
    await files.write(to, '');
    return { size: REPORTS * CHUNK, headers: {} };
  };
  await store.dispatch(handeDownloadFile({ idFichero: 1, nombre: 'Planos.zip' }));
  return [count(`Download: dispatches for ${REPORTS} reports of progress`, dispatches, 101)];
};
