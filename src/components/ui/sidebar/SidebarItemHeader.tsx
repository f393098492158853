/*
 * Draws the heading of a group of rows in a side panel, with an optional button at its right end
 * that runs `action`.
 */
import { StyleSheet, Text, View } from 'react-native';
import { IconButton } from '../controls/IconButton';
import type { GlyphName } from '../icons/glyphs';
import { TOUCH_TARGET } from '../Touchable';
import { AppColors, AppStyles } from '../theme';

interface Props {
  text: string;
  /** Adds the button at the right end. */
  action?: () => void;
  /** What a screen reader speaks for the button; the title when left out. */
  actionLabel?: string;
  /**
   * Needed together with `action`: if either is missing, no button is drawn.
   */
  iconName?: GlyphName;
  iconColor?: string;
}

export function SidebarItemHeader({ text, action, actionLabel = text, iconName, iconColor = AppColors.black }: Props) {
  return (
    <View style={[AppStyles.sidebarItemHeaderSection, styles.row]}>
      <Text role="heading" numberOfLines={1} style={[AppStyles.sidebarItemHeaderSectionText, styles.title]}>
        {text}
      </Text>
      {action && iconName && (
        <IconButton icon={iconName} size={20} color={iconColor} label={actionLabel} onPress={action} />
      )}
    </View>
  );
}

/**
 * The minimum height keeps a heading without a button from being lower than a touch target; the
 * zero padding replaces the shared 10.
 */
const styles = StyleSheet.create({
  row: { alignItems: 'center', minHeight: TOUCH_TARGET, padding: 0 },
  title: { flex: 1, marginLeft: 13, marginRight: 10, color: AppColors.textPrimary },
});
