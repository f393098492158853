/*
 * Draws the close button of a header, passing press and colour through.
 */
import { t } from '@/i18n';
import { HeaderButton, type HeaderIconProps } from './HeaderButton';

export function CloseIcon(props: HeaderIconProps) {
  return <HeaderButton glyph="times" label={t('MSG_cerrar')} {...props} />;
}
