/*
 * Draws the header button for going to the root folder, passing press and colour through.
 */
import { t } from '@/i18n';
import { HeaderButton, type HeaderIconProps } from './HeaderButton';

export function FileExplorerRootIcon(props: HeaderIconProps) {
  return <HeaderButton glyph="arrow-left-to-line" label={t('MVL_ir_a_la_carpeta_raiz')} {...props} />;
}
