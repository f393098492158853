/*
 * Draws the main menu button, which reads from the store whether the drawer is open and dispatches
 * the opposite, so that presses toggle it.
 */
import { closeDrawer, openDrawer } from '@/core/navigation/drawer';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { HeaderButton } from './HeaderButton';

export function MenuDockerIcon() {
  const dispatch = useAppDispatch();
  const open = useAppSelector((state) => state.drawer.open);
  return (
    <HeaderButton
      glyph="bars"
      label={t('MVL_menu_principal')}
      aria-expanded={open}
      onPress={() => dispatch(open ? closeDrawer() : openDrawer())}
    />
  );
}
