/*
 * Downloads the PDF into the app's own folder, copies it from there to the device's downloads, and
 * opens the first copy in the viewer.
 */
import { showAlert } from '@/components/ui/overlays/showAlert';
import { receivedFolder } from '@/core/storage/ownFiles';
import { copyToDownloadFolder, downloadTo } from '@/features/files/download/downloads';
import { viewFileOrAlert } from '@/features/files/download/handleFileViewer';
import { t } from '@/i18n';

/** Saves an activity's printed form among the downloads, and shows it. */
export async function showActivityPdf(address: string, kittyPride = '') {
  const tellFailure = () => void showAlert(t('MVL_error_al_cargar_el_fichero'));
  // Other schemes, such as `file:`, stop before any download.
  if (!/^https?:\/\//i.test(address)) return tellFailure();
  const displayName = `actividad-${Date.now()}.pdf`;
  // The address must already have a query, since the parameter is joined with `&`.
  const url = encodeURI(`${address}&kittyPride=${kittyPride}`);
  const outcome = await downloadTo({ url, to: `${receivedFolder()}/${displayName}` });
  // A cancelled download ends silently.
  if (!outcome.ok) return outcome.failure.kind === 'cancelled' ? undefined : tellFailure();
  await copyToDownloadFolder(outcome.data, displayName);
  await viewFileOrAlert({ path: outcome.data.path, displayName });
}
