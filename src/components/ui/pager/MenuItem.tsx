/*
 * Draws one tab: a label, a separator before all but the first, and a dot when there is news. It
 * holds no state, so its look follows from the entry and the `active` flag that the menu passes.
 */
import { StyleSheet, Text, View } from 'react-native';
import { t } from '@/i18n';
import { Touchable } from '../Touchable';
import { AppColors } from '../theme';

export interface ViewEntry<Id extends string = string> {
  id: Id;
  text: string;
  hasNotification?: boolean;
  /** Of its label and the bar while it is the page in view. */
  color?: string;
}

interface Props {
  item: ViewEntry;
  first: boolean;
  active: boolean;
  onPress: () => void;
}

/**
 * The dot is only visual, so the news is also added to the spoken label. The entry's own color
 * comes last in the style list and so wins over the active one.
 */
export function MenuItem({ item: { text, hasNotification, color }, first, active, onPress }: Props) {
  return (
    <Touchable
      role="tab"
      label={hasNotification ? `${text}, ${t('MSG_hay_novedades')}` : text}
      aria-selected={active}
      onPress={onPress}
      style={styles.tab}
    >
      {!first && <View style={styles.separator} />}
      <Text
        numberOfLines={1}
        allowFontScaling={false}
        style={[styles.label, active && styles.active, active && !!color && { color }]}
      >
        {text}
      </Text>
      {hasNotification && <View style={styles.dot} />}
    </Touchable>
  );
}

/**
 * `flex: 1` with `minWidth: 0` keeps the tabs equally wide whatever their text, which the menu's
 * bar relies on.
 */
const styles = StyleSheet.create({
  tab: { flex: 1, minWidth: 0 },
  separator: {
    position: 'absolute',
    left: -1,
    width: 2,
    height: 18,
    borderRadius: 1,
    backgroundColor: AppColors.primary,
  },
  label: { paddingHorizontal: 2, fontSize: 13, textAlign: 'center', color: AppColors.secondary },
  active: { fontWeight: 'bold', color: AppColors.primary },
  dot: {
    position: 'absolute',
    top: 6,
    left: 5,
    width: 8,
    height: 8,
    borderRadius: 4,
    backgroundColor: AppColors.error,
  },
});
