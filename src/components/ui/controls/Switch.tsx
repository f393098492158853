/*
 * Draws an on/off switch that keeps no state of its own. A press reports the opposite of `value`
 * through `onValueChange`, and the thumb moves only once the parent passes the new value back. The
 * children and the track sit in one `Touchable`, so pressing either toggles it.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle, withTiming } from 'react-native-reanimated';
import { isIOS } from '@/platform/os';
import { Touchable } from '../Touchable';
import { AppColors } from '../theme';

interface Props {
  /** What a screen reader speaks. */
  label: string;
  value?: boolean;
  onValueChange?: (value: boolean) => void;
  disabled?: boolean;
  /** Drawn before the switch, as part of its touch area. */
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

const WIDTH = 40;
const THUMB = 22;
/**
 * The colours differ by platform for the on state only; when off, track and thumb take the same
 * greys everywhere.
 */
const TRACK_ON = isIOS ? AppColors.highlight : AppColors.highlightWithOpacity;
const THUMB_ON = isIOS ? AppColors.lightGray : AppColors.highlight;

export function Switch({ label, value = false, onValueChange, disabled, children, style }: Props) {
  // The thumb travels 40 - 22 = 18 points, so it ends flush with the track's right edge. Changing
  // either width moves the end point with it.
  const slide = useAnimatedStyle(() => ({
    transform: [{ translateX: withTiming(value ? WIDTH - THUMB : 0, { duration: 150 }) }],
  }));
  return (
    <Touchable
      role="switch"
      label={label}
      aria-checked={value}
      disabled={disabled}
      plain={!disabled}
      onPress={() => onValueChange?.(!value)}
      style={[styles.row, style]}
    >
      {children}
      <View style={[styles.track, { backgroundColor: value ? TRACK_ON : AppColors.gray }]}>
        <Animated.View style={[styles.thumb, { backgroundColor: value ? THUMB_ON : AppColors.lightGray }, slide]} />
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12 },
  track: { justifyContent: 'center', width: WIDTH, height: 16, marginHorizontal: 2, borderRadius: 8 },
  thumb: { width: THUMB, height: THUMB, borderRadius: THUMB / 2, boxShadow: '0 1px 3px rgba(0, 0, 0, 0.4)' },
});
