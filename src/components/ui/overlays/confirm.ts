import { watchSession } from '@/core/sessionScope';
import { t } from '@/i18n';
import { type AlertOptions, showAlert } from './showAlert';

export type ConfirmOptions = { acceptText?: string; cancelText?: string; destructive?: boolean } & AlertOptions;

/** Asks yes or no. A yes given after the session has ended counts as no: it would act for somebody else. */
export async function confirm(title: string, message?: string, options: ConfirmOptions = {}): Promise<boolean> {
  const { acceptText = t('MSG_aceptar'), cancelText = t('MVL_cancelar'), destructive, cancelable, signal } = options;
  const sameSession = watchSession();
  const pressed = await showAlert(
    title,
    message,
    [
      { text: cancelText, style: 'cancel' },
      { text: acceptText, style: destructive ? 'destructive' : 'default' },
    ],
    { cancelable, signal },
  );
  return pressed === 1 && sameSession();
}

/** The question before something is deleted for good. */
export const confirmDeletion = (title: string, message?: string) =>
  confirm(title, message, { acceptText: t('MSG_eliminar'), destructive: true, cancelable: false });
