/*
 * Draws one element of the dock with its mark, its glyph or the person's own picture, and its
 * badge. The badge comes straight from the store by the element's id, so a new count renders this
 * item without the whole dock. Presses hand the element back to the parent; a long press is heard
 * on the profile alone and reports where it stands.
 */
import { memo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { shallowEqual } from 'react-redux';
import { PersonAvatar } from '@/components/ui/avatar/PersonAvatar';
import { Badge } from '@/components/ui/Badge';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { useAppSelector, useMe } from '@/core/store/hooks';
import { t } from '@/i18n';
import { badgeOf, type DockElement } from './dockElements';

/** An element's size, and its place in the window. */
export type DockPosition = { width: number; height: number; px: number; py: number };
export type LongPressAction = (position: DockPosition) => void;

interface Props {
  element: DockElement;
  /** Its screen shows, or is about to. */
  marked: boolean;
  onPress: (element: DockElement) => void;
  longPressAction?: LongPressAction;
}

/**
 * The memo holds as long as the parent passes stable props: the elements are module constants, and
 * a callback made anew on each render would defeat it.
 */
export const DockContentItem = memo(function DockContentItem({ element, marked, onPress, longPressAction }: Props) {
  const { id, glyph } = element;
  // `badgeOf` builds a new object at each call, so without the shallow comparison any change in
  // the store would render the item.
  const { count, color } = useAppSelector((state) => badgeOf(state, id), shallowEqual);
  const view = useRef<View>(null);
  // Measured at the moment of the long press, since scrolling or turning the device moves the
  // element. The order of the callback's arguments differs from that of the fields.
  const tellPosition = () =>
    view.current?.measureInWindow((px, py, width, height) => longPressAction?.({ width, height, px, py }));

  return (
    <Touchable
      ref={view}
      testID={`dock-${id}`}
      label={count ? `${t(element.label)} (${count})` : t(element.label)}
      onPress={() => onPress(element)}
      onLongPress={id === 'perfil' ? tellPosition : undefined}
      style={[styles.element, !glyph && styles.profile]}
    >
      {marked && <View style={[styles.mark, !glyph && styles.ring]} />}
      {glyph ? <Icon {...glyph} size={24} color={AppColors.white} /> : <OwnAvatar />}
      {count > 0 && <Badge value={count} size={16} color={color} style={styles.badge} />}
    </Touchable>
  );
});

/**
 * Stands in for the glyph of an element that has none, and stays an empty view while nobody is
 * signed in.
 */
function OwnAvatar() {
  const user = useMe();
  // A browser would start dragging the picture instead of taking a long press.
  return <View style={styles.avatar}>{user && <PersonAvatar person={user} size={46} />}</View>;
}

/**
 * The ring is 54 wide around a picture of 46, so it shows 4 on the left and right; a radius of
 * half its width makes it round.
 */
const styles = StyleSheet.create({
  element: { height: 52, alignItems: 'center' },
  profile: { marginBottom: 8 },
  avatar: { pointerEvents: 'none' },
  mark: { position: 'absolute', width: 44, height: 44, borderRadius: 12, backgroundColor: AppColors.primary },
  ring: { width: 54, height: 54, borderRadius: 27 },
  badge: { position: 'absolute', top: 4, right: 4, paddingHorizontal: 4 },
});
