import { showAlert } from '@/components/ui/overlays/showAlert';
import { showToast } from '@/components/ui/overlays/showToast';
import { push } from '@/core/navigation/navigation';
import { t } from '@/i18n';
import { openFile } from '@/platform/openFile';
import { isIOS } from '@/platform/os';
import { mimeTypeOf } from '@/service/uploads/mimeTypes';
import { getFilenameExtension } from '../FilesUtils';

export type ViewedFile = { path: string; displayName: string };

export const opensInApp = (name: string) => ['html', 'eml'].includes(getFilenameExtension(name));

/** Opens a local file: pages and mails in the app, anything else with another. False, in silence, when none can. */
export async function handleFileViewer({ path, displayName }: ViewedFile): Promise<boolean> {
  // Opening a package would offer to install it.
  if (getFilenameExtension(displayName) === 'apk' && !isIOS) return false;
  if (opensInApp(displayName)) {
    push('fileWebViewVisor', { path, displayName });
    return true;
  }
  return openFile({ path, name: displayName, mimeType: mimeTypeOf(displayName) }).then(
    () => true,
    () => false,
  );
}

const noViewerText = (displayName: string) =>
  `${t('MVL_no_tiene_ninguna_aplicacion_para_visualizar_este_contenido')}: ${displayName}`;

/** The same, with a toast when no app can show the file. */
export async function viewFile(file: ViewedFile) {
  if (!(await handleFileViewer(file))) showToast(noViewerText(file.displayName), 5000);
}

/** The same, with an alert. */
export async function viewFileOrAlert(file: ViewedFile) {
  const isShown = await handleFileViewer(file);
  if (!isShown) void showAlert(t('MSG_atencion'), noViewerText(file.displayName));
  return isShown;
}
