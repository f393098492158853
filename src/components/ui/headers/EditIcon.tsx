/*
 * Draws the edit button of a header, passing press and colour through.
 */
import { t } from '@/i18n';
import { HeaderButton, type HeaderIconProps } from './HeaderButton';

export function EditIcon(props: HeaderIconProps) {
  return <HeaderButton glyph="pencil" label={t('MSG_editar')} {...props} />;
}
