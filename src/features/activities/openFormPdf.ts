/*
 * Builds a download address from the form's server file name, the preview type and the activity's
 * `idEntorno`, then passes it with the name to `downloadAndOpen` and returns its result.
 */
import { downloadAndOpen } from '@/features/files/download/downloadAndOpen';
import { getURLFileFromFileNameServer, typeFiles } from '@/features/files/FilesUtils';
import type { ActivityRecord } from './records';

/** The PDF that the server keeps of the activity's form. */
export function openFormPdf({ formulario, entorno }: ActivityRecord) {
  const fileName = formulario?.serverFileName ?? '';
  const stored = { fileNameServer: fileName, typeFile: typeFiles.previewForm, idEntorno: entorno?.idEntorno };
  return downloadAndOpen({ fileName, url: getURLFileFromFileNameServer({ ...stored, download: true }) });
}
