/*
 * Draws a path as a row that scrolls sideways and jumps to its end whenever its content changes
 * size, so the current item stays in view. With navigation or onPress the items are links, else
 * plain text. A press goes to onPress when given, otherwise to goBackTo, which pops the stack to
 * the matching route.
 */
import { useRef } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { navigatePopToByKey } from '@/core/navigation/navigation';

type Props = {
  /** The path, outermost first. */
  routes: readonly string[];
  /** Makes the items lead back: they stand for the last routes of the stack, one each. */
  navigation?: { getState: () => { routes: readonly { key: string }[] } | undefined };
  /** For a path that is not the stack's. */
  onPress?: (index: number) => void;
};

export function Breadcrumb({ routes, navigation, onPress }: Props) {
  const scroll = useRef<ScrollView>(null);
  const goBackTo = (index: number) => {
    // Counts from the end, because the stack may hold screens below the path: with three items the
    // first is at(-3), the last at(-1). A stack shorter than the path gives undefined, and the
    // press does nothing.
    const route = navigation?.getState()?.routes.at(index - routes.length);
    if (route) navigatePopToByKey(route.key);
  };

  return (
    <ScrollView
      ref={scroll}
      role="navigation"
      horizontal
      showsHorizontalScrollIndicator={false}
      style={styles.bar}
      contentContainerStyle={styles.items}
      onContentSizeChange={() => scroll.current?.scrollToEnd({ animated: false })}
    >
      {routes.map((text, index) => {
        // Two levels may bear the same text, so the position is needed to keep the keys unique.
        const key = `${text}:${index}`;
        const content = (
          <>
            <Text aria-hidden style={styles.separator}>
              /
            </Text>
            <Text style={[styles.text, index === routes.length - 1 && styles.current]}>{text}</Text>
          </>
        );
        // The last item is a link too, although it stands for the current screen.
        return navigation || onPress ? (
          <Touchable
            key={key}
            role="link"
            label={text}
            onPress={() => (onPress ?? goBackTo)(index)}
            style={styles.item}
          >
            {content}
          </Touchable>
        ) : (
          <View key={key} style={[styles.item, styles.fixedItem]}>
            {content}
          </View>
        );
      })}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  bar: { flexGrow: 0, flexShrink: 0 },
  items: { paddingHorizontal: 10 },
  item: { flexDirection: 'row', alignItems: 'center', gap: 6, paddingRight: 6 },
  fixedItem: { minHeight: 23, marginVertical: 5 },
  separator: { fontSize: 16, color: AppColors.darkGray },
  text: { fontSize: 15, color: AppColors.textSecondary },
  current: { fontWeight: '600', color: AppColors.primary },
});
