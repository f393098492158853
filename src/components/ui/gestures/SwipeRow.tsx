import { type ReactNode, type Ref, useEffect, useImperativeHandle, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { t } from '@/i18n';
import { swallowClick } from '@/platform/pointer';
import { useLingering } from '../drawer/useReveal';
import { Touchable } from '../Touchable';

type Side = 'left' | 'right';

export interface SwipeRowHandle {
  close: () => void;
}

interface Props {
  /** Uncovered by a swipe to the right; `right` by one to the left. A side without a panel does not open. */
  left?: ReactNode;
  right?: ReactNode;
  panelWidth?: number;
  onOpen?: (side: Side) => void;
  /** The swipe itself is the action: the row tells `onOpen` and never stays open. */
  springBack?: boolean;
  disabled?: boolean;
  children: ReactNode;
  ref?: Ref<SwipeRowHandle>;
}

const SLOP = 12;
const NEVER = 10_000;

/** A row that slides aside. A list that recycles its rows gives each a `key`, so that none arrives open. */
export function SwipeRow({ left, right, panelWidth = 100, onOpen, springBack, disabled, children, ref }: Props) {
  const [side, setSide] = useState<Side | null>(null);
  const [dragging, setDragging] = useState(false);
  if (disabled && side) setSide(null);
  useImperativeHandle(ref, () => ({ close: () => setSide(null) }), []);
  const visible = useLingering(dragging || side !== null);

  const restX = side === 'left' ? panelWidth : side === 'right' ? -panelWidth : 0;
  const x = useSharedValue(0);
  useEffect(() => {
    if (!dragging) x.set(withTiming(restX, { duration: 200 }));
  }, [dragging, restX, x]);

  const [min, max] = [right ? -panelWidth : 0, left ? panelWidth : 0];
  const release = (heading: number) => {
    swallowClick();
    const reached = left && heading > panelWidth / 2 ? 'left' : right && heading < -panelWidth / 2 ? 'right' : null;
    // Swiping an open row back closes it, however briskly.
    const opened = side && reached !== side ? null : reached;
    setDragging(false);
    setSide(springBack ? null : opened);
    if (opened && opened !== side) onOpen?.(opened);
  };
  const swipe = Gesture.Pan()
    .enabled(!disabled)
    .activeOffsetX([restX > min ? -SLOP : -NEVER, restX < max ? SLOP : NEVER])
    .failOffsetY([-SLOP, SLOP])
    .onStart(() => scheduleOnRN(setDragging, true))
    .onUpdate(({ translationX }) =>
      x.set(Math.max(restX > 0 ? 0 : min, Math.min(restX < 0 ? 0 : max, restX + translationX))),
    )
    .onEnd(({ translationX, velocityX }, completed) =>
      scheduleOnRN(release, completed ? restX + translationX + velocityX * 0.05 : restX),
    );
  const slide = useAnimatedStyle(() => ({ transform: [{ translateX: x.get() }] }));

  // The panels hang from the row's ends and move with it, so a row without a background does not show them through.
  return (
    <GestureDetector gesture={swipe} touchAction="pan-y">
      <View collapsable={false} style={styles.frame}>
        <Animated.View style={slide}>
          {children}
          {side && (
            <Touchable plain label={t('MSG_cerrar')} onPress={() => setSide(null)} style={StyleSheet.absoluteFill} />
          )}
        </Animated.View>
        {visible && !!left && (
          <Animated.View
            aria-hidden={side !== 'left'}
            style={[styles.panel, { width: panelWidth, left: -panelWidth }, slide]}
          >
            {left}
          </Animated.View>
        )}
        {visible && !!right && (
          <Animated.View
            aria-hidden={side !== 'right'}
            style={[styles.panel, { width: panelWidth, right: -panelWidth }, slide]}
          >
            {right}
          </Animated.View>
        )}
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  frame: { overflow: 'hidden' },
  panel: { position: 'absolute', top: 0, bottom: 0 },
});
