/*
 * Turns drags, arrow keys and screen reader actions into a value between min and max. The value
 * belongs to the caller: follow and step report through onChange, and the thumb moves when the new
 * value comes back. The only state is the measured width, needed to turn a finger's position into
 * a share of the range.
 */
import { type ReactNode, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { isIOS } from '@/platform/os';
import { DragArea } from '../gestures/DragArea';
import { TOUCH_TARGET } from '../Touchable';
import { AppColors } from '../theme';

interface Props {
  /** What a screen reader speaks. */
  label: string;
  value: number;
  min?: number;
  max: number;
  /** Called at every move, with a value that is not rounded. */
  onChange: (value: number) => void;
  /** The finger has lifted, or a step was taken. */
  onChangeComplete?: () => void;
  /** Drawn in place of the plain track. */
  track?: ReactNode;
  thumbStyle?: StyleProp<ViewStyle>;
  style?: StyleProp<ViewStyle>;
}

const THUMB = 22;
/**
 * One key press or action moves a twentieth of the range, 5 on a scale of 0 to 100.
 */
const STEPS = 20;
/**
 * Holds the names of accessibility actions and of browser keys together, so step serves both.
 */
const DIRECTIONS: Partial<Record<string, number>> = {
  increment: 1,
  ArrowRight: 1,
  ArrowUp: 1,
  decrement: -1,
  ArrowLeft: -1,
  ArrowDown: -1,
};
const ACTIONS = [{ name: 'increment' }, { name: 'decrement' }];

export function Slider({ label, value, min = 0, max, onChange, onChangeComplete, track, thumbStyle, style }: Props) {
  const [width, setWidth] = useState(0);
  const clamp = (wanted: number) => Math.min(max, Math.max(min, wanted));
  // An empty range would divide zero by zero; the thumb then rests at the start.
  const travelled = max > min ? (clamp(value) - min) / (max - min) : 0;

  function follow(x: number) {
    // The thumb's centre travels from half its width to the same distance before the end. On a
    // width of 222, x = 111 gives (111 - 11) / 200 = 0.5. Before the first layout the width is 0,
    // and the floor of 1 keeps the divisor positive.
    const share = (x - THUMB / 2) / Math.max(1, width - THUMB);
    onChange(clamp(min + share * (max - min)));
  }

  function step(name: string) {
    const direction = DIRECTIONS[name];
    // Other keys, such as Tab, end here without reporting a change.
    if (!direction) return;
    // The value is clamped before the step as well, so one beyond the range moves from the edge at
    // once: 130 on a scale to 100 steps down to 95.
    onChange(clamp(clamp(value) + (direction * (max - min)) / STEPS));
    onChangeComplete?.();
  }

  // The types of a view leave out the keys, which a browser reports.
  const keyboard = { onKeyDown: ({ key }: { key: string }) => step(key) };

  // The flex shares of the two bars add up to 1 and split what the thumb leaves free, which places
  // it where follow would read the same value. With an own track the bars stay as invisible
  // spacers.
  return (
    <DragArea
      accessible
      tabIndex={0}
      role="slider"
      aria-label={label}
      aria-valuemin={Math.round(min)}
      aria-valuemax={Math.round(max)}
      aria-valuenow={Math.round(clamp(value))}
      accessibilityActions={ACTIONS}
      onAccessibilityAction={({ nativeEvent }) => step(nativeEvent.actionName)}
      {...keyboard}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      onDrag={follow}
      onDrop={onChangeComplete}
      style={[styles.slider, style]}
    >
      {track && <View style={styles.ownTrack}>{track}</View>}
      <View style={[!track && [styles.track, styles.travelled], { flex: travelled }]} />
      <View style={[styles.thumb, thumbStyle]} />
      <View style={[!track && [styles.track, styles.rest], { flex: 1 - travelled }]} />
    </DragArea>
  );
}

const styles = StyleSheet.create({
  slider: { flexDirection: 'row', alignItems: 'center', minHeight: TOUCH_TARGET },
  ownTrack: { ...StyleSheet.absoluteFill, justifyContent: 'center' },
  track: { height: 4, borderRadius: 2 },
  travelled: { backgroundColor: AppColors.highlightWithOpacity },
  rest: { backgroundColor: isIOS ? AppColors.darkGray : AppColors.secondary },
  thumb: { width: THUMB, height: THUMB, borderRadius: THUMB / 2, backgroundColor: AppColors.highlight },
});
