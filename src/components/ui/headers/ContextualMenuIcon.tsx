/*
 * Draws the options button of a header as vertical dots, passing press and colour through.
 */
import { t } from '@/i18n';
import { HeaderButton, type HeaderIconProps } from './HeaderButton';

export function ContextualMenuIcon(props: HeaderIconProps) {
  return <HeaderButton glyph="ellipsis-vertical" label={t('MSG_opciones')} {...props} />;
}
