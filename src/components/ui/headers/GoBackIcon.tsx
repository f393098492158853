/*
 * Draws the back button of a header, which can ask for confirmation before it runs its press
 * handler.
 */
import { t } from '@/i18n';
import { showAlert } from '../overlays/showAlert';
import { HeaderButton, type HeaderIconProps } from './HeaderButton';

interface Props extends HeaderIconProps {
  needConfirm?: { message: string };
}

export function GoBackIcon({ onPress, needConfirm, color }: Props) {
  const press = () => {
    // Without a handler there is nothing to confirm, so no alert appears.
    if (!needConfirm || !onPress) return onPress?.();
    void showAlert(
      needConfirm.message,
      '',
      [
        { text: t('MVL_cancelar'), style: 'cancel' },
        { text: t('MSG_aceptar'), onPress },
      ],
      { cancelable: false },
    );
  };
  return <HeaderButton glyph="chevron-left" label={t('MSG_volver')} color={color} onPress={press} />;
}
