/*
 * Draws a floating button that either runs a single press or opens a menu of entries above itself.
 * One state drives the menu: the main button opens and closes it, and an entry with an action
 * moves it to `chosen`, from which an effect closes it after a delay. The derived `open` feeds the
 * reveal, the dismiss key and the entries, while `visible` from the reveal decides whether the
 * menu is mounted.
 */
import { useEffect, useRef, useState } from 'react';
import { Animated, ScrollView, StyleSheet, View } from 'react-native';
import { t } from '@/i18n';
import { between, spring, useReveal } from '../drawer/useReveal';
import { useDismissKey } from '../gestures/useDismissKey';
import { Icon } from '../icons/Icon';
import { TOUCH_TARGET, Touchable } from '../Touchable';
import { AppColors } from '../theme';
import { descriptorOf, type FloatingActionIcon, type FloatingActionOption } from './FloatingActionOption';
import { FLOATING_SHADOW, FloatingButton } from './FloatingButton';

export interface FloatingActionButtonProps {
  /** What a screen reader speaks; "Create" when left out. */
  label?: string;
  /** Makes it a single button, which never opens. */
  onPress?: () => void;
  options?: readonly FloatingActionOption[];
  icon?: FloatingActionIcon;
  buttonColor?: string;
  buttonSize?: number;
  /** Laid over the screen while the menu is open. */
  bgColor?: string;
  /** From the parent's right and bottom edges to the button's top left corner. */
  offsetX?: number;
  offsetY?: number;
}

const PLUS: FloatingActionIcon = { name: 'plus', color: AppColors.white, size: 20 };
const STEP = 75;
const ROOM_ABOVE = 8;
const CLOSE_AFTER_CHOICE_MS = 1000;

export function FloatingActionButton({
  label = t('MVL_crear'),
  onPress,
  options = [],
  icon = PLUS,
  buttonColor = AppColors.buttonPink,
  buttonSize = 56,
  bgColor = AppColors.actionButtonOpacity,
  offsetX = 85,
  offsetY = 85,
}: FloatingActionButtonProps) {
  // `chosen` still shows the menu as open but takes no further choice.
  const [state, setState] = useState<'closed' | 'open' | 'chosen'>('closed');
  const open = state !== 'closed' && !onPress;
  const close = () => setState('closed');
  const { progress, visible } = useReveal(open, { enter: spring });
  // Nothing is passed while the menu is closed, so the key then keeps its usual effect.
  useDismissKey(open ? close : undefined);

  useEffect(() => {
    if (state !== 'chosen') return;
    const timer = setTimeout(() => setState('closed'), CLOSE_AFTER_CHOICE_MS);
    // Closing by hand leaves `chosen` and cancels the timer, so an old choice cannot close a menu
    // that was opened again.
    return () => clearTimeout(timer);
  }, [state]);
  const choose = ({ action }: FloatingActionOption) => {
    // Entries stay on screen during the delay, and this keeps a second press from running an
    // action twice.
    if (state !== 'open') return;
    setState(action ? 'chosen' : 'closed');
    action?.();
  };

  // On a low screen the entries move closer and shrink. Those that still have no room are scrolled to.
  const [height, setHeight] = useState(Number.POSITIVE_INFINITY);
  // With a height of 400, an `offsetY` of 85 and five entries, (400 - 85 - 8) / 5 gives a step of
  // 61.4 instead of 75. The touch target is the lower limit, past which the menu grows taller than
  // the area and scrolls.
  const step = Math.max(TOUCH_TARGET, Math.min(STEP, (height - offsetY - ROOM_ABOVE) / options.length));
  // Rounded down so that a fraction cannot make a menu that just fits scroll.
  const menuHeight = Math.floor(offsetY + step * options.length + ROOM_ABOVE);
  // Leaves at least 4 between neighbouring entries.
  const entrySize = Math.min(buttonSize, step - 4);
  const scroll = useRef<ScrollView>(null);
  // Centres every size on one vertical line: with the defaults, the button of 56 gets a right of
  // 29 and an entry of 40 gets 37, so both centres lie 57 from the edge. Their tops meet at
  // `offsetY`, from where the entries rise.
  const place = (size: number) => ({ right: offsetX - (buttonSize + size) / 2, bottom: offsetY - size });

  const turn = { transform: [{ rotate: between(progress, '0deg', '45deg') }] };
  // The main button comes after the menu, so it lies above the backdrop and can still close it. A
  // layout height of zero is ignored and the last real one kept.
  return (
    <View style={styles.area} onLayout={({ nativeEvent: { layout } }) => layout.height > 0 && setHeight(layout.height)}>
      {visible && (
        <ScrollView
          ref={scroll}
          // The first entry, which stands lowest, comes first.
          onContentSizeChange={() => scroll.current?.scrollToEnd({ animated: false })}
          style={[StyleSheet.absoluteFill, !open && styles.leaving]}
          contentContainerStyle={[styles.menu, { minHeight: menuHeight }]}
        >
          {open && (
            <Touchable
              plain
              label={t('MSG_cerrar')}
              onPress={close}
              style={[StyleSheet.absoluteFill, { backgroundColor: bgColor }]}
            />
          )}
          {options.map((option, index) => (
            <FloatingButton
              key={option.key ?? option.title}
              option={option}
              place={place(entrySize)}
              rise={step * (index + 1)}
              progress={progress}
              size={entrySize}
              open={open}
              onPress={() => choose(option)}
            />
          ))}
        </ScrollView>
      )}
      <Touchable
        label={label}
        aria-expanded={onPress ? undefined : open}
        plain={!onPress}
        onPress={() => (onPress ? onPress() : setState(open ? 'closed' : 'open'))}
        style={[
          styles.button,
          place(buttonSize),
          { width: buttonSize, height: buttonSize, backgroundColor: buttonColor },
        ]}
      >
        <Animated.View style={turn}>
          <Icon icon={descriptorOf(icon)} reader="plusButton" color={AppColors.white} />
        </Animated.View>
      </Touchable>
    </View>
  );
}

/**
 * The button's zero minimums leave its size to `buttonSize` alone.
 */
const styles = StyleSheet.create({
  // Android hands touches only to what lies inside its parent, so the parent is the whole area.
  area: { ...StyleSheet.absoluteFill, zIndex: 1, pointerEvents: 'box-none' },
  leaving: { pointerEvents: 'none' },
  menu: { flexGrow: 1 },
  button: {
    position: 'absolute',
    alignItems: 'center',
    minWidth: 0,
    minHeight: 0,
    borderRadius: 999,
    boxShadow: FLOATING_SHADOW,
  },
});
