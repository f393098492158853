/*
 * Lays out the dock's column: the elements this person may see, in a scrolling list, and below it
 * a mark that tells of more. The press hook says which element was just chosen, and that choice
 * outranks the current route when an element is marked. Three events of the list feed one
 * measuring function, which decides whether the mark shows.
 */
import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { useInsets } from '@/components/ui/screen/useInsets';
import { AppColors } from '@/components/ui/theme';
import { useMe } from '@/core/store/hooks';
import { t } from '@/i18n';
import { isIOS } from '@/platform/os';
import { DockContentItem, type LongPressAction } from './DockContentItem';
import { listedElements } from './dockElements';
import { useDockPress } from './useDockPress';

interface Props {
  /**
   * Compared with each element's route to find the one to mark; null also equals the route of an
   * element that has none.
   */
  currentRoute: string | null;
  atHome: boolean;
  /** It stands over a screen that has not called it, and leaves that the presses. */
  leaving: boolean;
  longPressAction?: LongPressAction;
}

/** Less than this below the edge is not worth a mark. */
const HIDDEN_ENOUGH = 30;

export function DockContent({ currentRoute, atHome, leaving, longPressAction }: Props) {
  // Nobody signed in means an empty list.
  const elements = listedElements(useMe());
  // `press` keeps its identity between renders, which lets the memoized items skip theirs.
  const { chosen, press } = useDockPress();
  const { top, bottom, left } = useInsets();
  // Kept in a ref, because scrolling changes it constantly and just the answer drawn from it needs
  // a render.
  const extent = useRef({ height: 0, total: 0, offset: 0 });
  const [moreBelow, setMoreBelow] = useState(false);
  // Each event knows one of the three numbers, so it is merged into the others before the
  // comparison.
  const measure = (change: Partial<typeof extent.current>) => {
    const { height, total, offset } = Object.assign(extent.current, change);
    // With a height of 600 and a total of 900 the mark shows at offset 0, as 630 < 900, and goes
    // at 270, as 900 < 900 fails. A height of 0 means the list has not been laid out yet.
    setMoreBelow(height > 0 && height + offset + HIDDEN_ENOUGH < total);
  };

  return (
    <View
      role="navigation"
      aria-label={t('MVL_menu_principal')}
      style={[
        styles.panel,
        atHome && styles.atHome,
        leaving && styles.leaving,
        { paddingTop: top + 5, paddingBottom: bottom, paddingLeft: left },
      ]}
    >
      <ScrollView
        showsVerticalScrollIndicator={false}
        scrollEventThrottle={50}
        onLayout={({ nativeEvent }) => measure({ height: nativeEvent.layout.height })}
        onContentSizeChange={(_, total) => measure({ total })}
        onScroll={({ nativeEvent }) => measure({ offset: nativeEvent.contentOffset.y })}
      >
        {elements.map((element) => (
          <DockContentItem
            key={element.id}
            element={element}
            marked={chosen ? chosen === element.id : element.route === currentRoute}
            onPress={press}
            longPressAction={longPressAction}
          />
        ))}
      </ScrollView>
      {/* It keeps its room when it has nothing to say, or the list would jump at its end. */}
      <View testID={moreBelow ? 'dock-more' : undefined} style={[styles.more, !moreBelow && styles.unseen]}>
        <Icon name="chevrons-down" solid size={16} color={AppColors.white} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { flex: 1, backgroundColor: 'rgba(23, 23, 23, 0.9)', borderTopRightRadius: isIOS ? 5 : 0 },
  leaving: { pointerEvents: 'none' },
  atHome: { backgroundColor: 'rgba(23, 23, 23, 0.8)' },
  more: {
    height: 25,
    alignItems: 'center',
    justifyContent: 'center',
    borderTopWidth: 2,
    borderTopColor: 'rgba(255, 255, 255, 0.5)',
  },
  unseen: { opacity: 0 },
});
