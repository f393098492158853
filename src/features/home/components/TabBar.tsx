/*
 * Draws the row of tab icons over the bottom edge of the screen. It holds no state: the parent
 * passes the tabs and the focused index, and a press hands back an index for the parent to act on.
 */
import { StyleSheet, View } from 'react-native';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { useInsets } from '@/components/ui/screen/useInsets';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { isIOS } from '@/platform/os';

export interface TabOptions {
  /** Only for screen readers. */
  label: string;
  /**
   * Doubles as the React key of the tab, so two tabs of one bar must not share a glyph.
   */
  tabBarIconName: GlyphName;
  showNewsIndicator?: boolean;
}

interface Props {
  tabs: TabOptions[];
  focused: number;
  onSelect: (index: number) => void;
}

/**
 * Leaves out the bottom inset. Pages that scroll behind the bar add both to their padding.
 */
export const TAB_BAR_HEIGHT = 50;
const IOS_MAX_HEIGHT = 70;

export function TabBar({ tabs, focused, onSelect }: Props) {
  const { bottom } = useInsets();
  // On iOS an inset of 34 would make 84 and is cut to 70, while without an inset the bar stays at
  // 50. Elsewhere the inset is added in full, so 24 gives 74.
  const height = isIOS ? Math.min(TAB_BAR_HEIGHT + bottom, IOS_MAX_HEIGHT) : TAB_BAR_HEIGHT + bottom;
  return (
    <View role="tablist" style={[styles.bar, { height }]}>
      {tabs.map((tab, index) => (
        <TabBarIcon key={tab.tabBarIconName} {...tab} isFocused={index === focused} onPress={() => onSelect(index)} />
      ))}
    </View>
  );
}

function TabBarIcon({ isFocused, onPress, ...tab }: TabOptions & { isFocused: boolean; onPress: () => void }) {
  return (
    <Touchable role="tab" label={tab.label} aria-selected={isFocused} onPress={onPress} style={styles.tab}>
      <Icon
        name={tab.tabBarIconName}
        solid
        size={isFocused ? 30 : 24}
        color={isFocused ? AppColors.primary : AppColors.white}
      />
      {tab.showNewsIndicator && <View style={styles.news} />}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    zIndex: 99,
    flexDirection: 'row',
    justifyContent: 'center',
    backgroundColor: 'rgba(23, 23, 23, 0.8)',
  },
  tab: { width: 60, height: TAB_BAR_HEIGHT, marginHorizontal: 4, alignItems: 'center' },
  news: {
    position: 'absolute',
    top: 9,
    left: 13,
    width: 10,
    height: 10,
    borderRadius: 5,
    backgroundColor: AppColors.error,
  },
});
