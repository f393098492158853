import { setStringAsync } from 'expo-clipboard';
import { t } from '@/i18n';
import { showToast } from '../overlays/showToast';

/** Answers whether the text is on the clipboard. A failure is told here, and `told` after a success. */
export async function copyText(text: string | undefined, told?: string): Promise<boolean> {
  // Copying nothing would only wipe what the clipboard holds.
  const copied = !!text && (await setStringAsync(text).catch(() => false));
  if (!copied) showToast(t('MSG_se_ha_producido_un_error'));
  else if (told) showToast(told);
  return copied;
}
