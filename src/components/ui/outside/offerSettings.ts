import { t } from '@/i18n';
import { linking } from '@/platform/linking';
import { type ConfirmOptions, confirm } from '../overlays/confirm';

/** Says that the app lacks a permission, and opens its page in the phone's settings if the person wants that. */
export async function offerSettings(title: string, message: string, options?: ConfirmOptions) {
  const accepted = await confirm(title, message, { acceptText: t('MVL_abrir_ajustes'), ...options });
  if (accepted) await linking.openSettings();
}
