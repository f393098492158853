/*
 * Draws the save button of a header, passing press and colour through.
 */
import { t } from '@/i18n';
import { HeaderButton, type HeaderIconProps } from './HeaderButton';

export function SaveIcon(props: HeaderIconProps) {
  return <HeaderButton glyph="save" label={t('MSG_guardar')} {...props} />;
}
