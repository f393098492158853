/*
 * Stacks an icon on a pale disc, a title and, when given, a message and a button. `pageFailure`
 * draws it too, with the retry of its error boundary as the action.
 */
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { Button } from '../controls/Button';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { AppColors } from '../theme';

interface Props {
  icon: GlyphName;
  title: string;
  /**
   * An empty string counts as absent, so it leaves no blank line or extra gap.
   */
  message?: string;
  action?: { label: string; onPress: () => void };
  style?: StyleProp<ViewStyle>;
}

/** What a screen or a list shows when it has nothing, or could not get it. It centres itself in the room it has. */
export function EmptyState({ icon, title, message, action, style }: Props) {
  return (
    <View testID="empty-state" style={[styles.state, style]}>
      <View style={styles.disc}>
        <Icon name={icon} light size={44} color={AppColors.primary} />
      </View>
      <Text style={styles.title}>{title}</Text>
      {!!message && <Text style={styles.message}>{message}</Text>}
      {action && <Button title={action.label} onPress={action.onPress} style={styles.action} />}
    </View>
  );
}

/**
 * `flexGrow` fills spare room while the height still starts from the content. The disc is round
 * because its radius is half of 88. `1A` is an alpha of 26 in 255, about a tenth, and needs
 * `AppColors.primary` to be a six-digit hex colour.
 */
const styles = StyleSheet.create({
  state: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 8, padding: 32 },
  disc: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 88,
    height: 88,
    marginBottom: 10,
    borderRadius: 44,
    backgroundColor: `${AppColors.primary}1A`,
  },
  title: { maxWidth: 360, fontSize: 18, fontWeight: '500', textAlign: 'center', color: AppColors.secondary },
  message: { maxWidth: 360, fontSize: 15, lineHeight: 21, textAlign: 'center', color: AppColors.closeIconColor },
  action: { marginTop: 14 },
});
