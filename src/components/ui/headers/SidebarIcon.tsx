/*
 * Draws the side panel's button, with a dot in its corner while there is news.
 */
import { StyleSheet, View } from 'react-native';
import { t } from '@/i18n';
import { AppColors } from '../theme';
import { HeaderButton } from './HeaderButton';

interface Props {
  onPress?: () => void;
  hasNotificacion?: boolean;
}

export function SidebarIcon({ onPress, hasNotificacion }: Props) {
  // Without a handler the button is left out altogether.
  if (!onPress) return null;
  // The dot has no words of its own, so the label tells a screen reader about the news.
  const label = hasNotificacion ? `${t('MVL_panel_lateral')}, ${t('MSG_hay_novedades')}` : t('MVL_panel_lateral');
  return (
    <HeaderButton glyph="sliders" label={label} onPress={onPress}>
      {hasNotificacion && <View style={styles.dot} />}
    </HeaderButton>
  );
}

const styles = StyleSheet.create({
  dot: {
    position: 'absolute',
    top: 3,
    right: 3,
    width: 14,
    height: 14,
    borderRadius: 7,
    backgroundColor: AppColors.badgeNotifications,
  },
});
