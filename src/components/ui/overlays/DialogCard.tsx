/*
 * Centres a card over a dark backdrop, both fading in on the same entrance value. The card's
 * opacity comes after the caller's `style`, which can therefore change its width, say, but not the
 * fade. The padding adds 16 to the insets, so a top inset of 24 keeps the card 40 from the edge.
 */
import type { ReactNode } from 'react';
import { Animated, type StyleProp, StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native';
import { useInsets } from '@/components/ui/screen/useInsets';
import { AppColors } from '@/components/ui/theme';
import { Backdrop } from './Backdrop';
import { useEntrance } from './useEntrance';

type Props = Pick<ViewProps, 'role' | 'aria-label'> & {
  onPressOutside?: () => void;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

export function DialogCard({ onPressOutside, style, children, ...spoken }: Props) {
  const insets = useInsets();
  const entrance = useEntrance();
  return (
    <>
      <Backdrop darkness={0.6} progress={entrance} onPress={onPressOutside} />
      <View style={[styles.centre, { paddingTop: insets.top + 16, paddingBottom: insets.bottom + 16 }]}>
        <Animated.View {...spoken} style={[styles.card, style, { opacity: entrance }]}>
          {children}
        </Animated.View>
      </View>
    </>
  );
}

/**
 * `box-none` lets a tap beside the card through to the backdrop beneath; without it this full-size
 * view would swallow the tap and `onPressOutside` would not run.
 */
const styles = StyleSheet.create({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 20, pointerEvents: 'box-none' },
  card: {
    width: '100%',
    maxWidth: 400,
    flexShrink: 1,
    borderRadius: 16,
    overflow: 'hidden',
    backgroundColor: AppColors.white,
    boxShadow: '0 8px 28px rgba(0, 0, 0, 0.3)',
  },
});
