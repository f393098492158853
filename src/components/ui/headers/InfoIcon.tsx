/*
 * Draws the information button of a header, passing press and colour through.
 */
import { t } from '@/i18n';
import { HeaderButton, type HeaderIconProps } from './HeaderButton';

export function InfoIcon(props: HeaderIconProps) {
  return <HeaderButton glyph="circle-info" label={t('MSG_informacion')} {...props} />;
}
