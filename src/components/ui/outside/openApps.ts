import { t } from '@/i18n';
import { linking } from '@/platform/linking';
import { isIOS } from '@/platform/os';
import { showAlert } from '../overlays/showAlert';

export type OpenAppRequest = {
  url: string;
  config: { appName: string; appStoreId?: string; appStoreLocale?: string; playStoreId?: string };
  /** Shown before the store page opens. */
  alertMessage?: { title: string; body: string; callback?: () => void };
};

const storePage = ({ appName, appStoreId, appStoreLocale, playStoreId }: OpenAppRequest['config']) =>
  isIOS
    ? `https://apps.apple.com/${appStoreLocale || 'us'}/app/${appName}/id${appStoreId}`
    : `https://play.google.com/store/apps/details?id=${playStoreId}`;

/** Opens another app by its address, or its store page when it is not installed. Does not wait for the outcome. */
export async function maybeOpenURL({ url, config, alertMessage }: OpenAppRequest): Promise<void> {
  const openStore = () => {
    alertMessage?.callback?.();
    linking.openURL(storePage(config)).catch(() => {});
  };

  linking.openURL(url).catch((failure: Error & { code?: string }) => {
    if (failure.code !== 'EUNSPECIFIED') throw new Error(`Could not open ${config.appName}. ${failure.message}`);
    if (!alertMessage) return openStore();
    const buttons = [{ text: t('MSG_aceptar'), onPress: openStore }];
    void showAlert(alertMessage.title, alertMessage.body, buttons, { cancelable: false });
  });
}
