/*
 * Tries to open another app and falls back to its store page, directly or after an alert. The
 * answer tells how the first attempt went: `missing` comes back without waiting for the alert's
 * button or the store, whose own failure shows only as a toast.
 */
import { t } from '@/i18n';
import { type AndroidActivity, linking } from '@/platform/linking';
import { isIOS } from '@/platform/os';
import { showAlert } from '../overlays/showAlert';
import { showToast } from '../overlays/showToast';

export type OpenAppRequest = {
  url: string;
  onlyIn?: AndroidActivity;
  config: { appName: string; appStoreId?: string; appStoreLocale?: string; playStoreId?: string };
  /** Shown before the store page opens. */
  alertMessage?: { title: string; body: string; callback?: () => void };
};

const storePage = ({ appName, appStoreId, appStoreLocale, playStoreId }: OpenAppRequest['config']) =>
  isIOS
    ? `https://apps.apple.com/${appStoreLocale || 'us'}/app/${appName}/id${appStoreId}`
    : `https://play.google.com/store/apps/details?id=${playStoreId}`;

/** Opens another app by its address, or its store page when it is not installed. Any other failure is told here. */
export async function maybeOpenURL({
  url,
  onlyIn,
  config,
  alertMessage,
}: OpenAppRequest): Promise<'opened' | 'missing' | 'failed'> {
  const tellFailure = () => showToast(t('MSG_no_se_pudo_abrir_el_enlace'));
  const openStore = () => {
    // Runs before the store takes over the screen, and only if there is an alert message to carry
    // it.
    alertMessage?.callback?.();
    linking.openURL(storePage(config)).catch(tellFailure);
  };

  try {
    await linking.openURL(url, onlyIn);
    return 'opened';
  } catch (failure) {
    // Just this code counts as a missing app. Any other, or none at all, ends here with a toast
    // and leads to no store page.
    if ((failure as { code?: string }).code !== 'EUNSPECIFIED') {
      tellFailure();
      return 'failed';
    }
  }
  if (alertMessage) {
    const buttons = [{ text: t('MSG_aceptar'), onPress: openStore }];
    void showAlert(alertMessage.title, alertMessage.body, buttons, { cancelable: false });
  } else openStore();
  return 'missing';
}
