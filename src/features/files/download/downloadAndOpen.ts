import { showToast } from '@/components/ui/overlays/showToast';
import { copiesFolder } from '@/core/storage/ownFiles';
import { normalizeFileName } from '@/core/utils/TextUtils';
import type { Outcome } from '@/service/callServer';
import { copyToDownloadFolder, downloadTo } from './downloads';
import { viewFileOrAlert } from './handleFileViewer';

type Request = { url: string; fileName: string; displayName?: string };

/** For what has an address but no record, such as a form's PDF. It tells the person of any failure. */
export async function downloadAndOpen({ url, fileName, displayName = fileName }: Request): Promise<Outcome> {
  const path = `${copiesFolder()}/downloads/${normalizeFileName(fileName)}`;
  const outcome = await downloadTo({ url, to: path });
  if (outcome.ok) {
    await copyToDownloadFolder(outcome.data, displayName);
    await viewFileOrAlert({ path, displayName });
  } else if (outcome.failure.kind !== 'cancelled') {
    showToast(outcome.failure.text);
  }
  return outcome;
}
