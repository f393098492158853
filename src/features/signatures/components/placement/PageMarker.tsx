/*
 * Draws a box over the page preview and turns what the person does with it into new markers. The
 * position is not kept here: `marker` comes from the caller in points of the page and is scaled
 * for the screen. Drags, turns and new sizes all go through `change`, which tests them against the
 * page before they reach `onChange`, and the box moves once the caller passes the new marker back.
 */
import { type ReactNode, useRef } from 'react';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { TOUCH_TARGET, Touchable } from '@/components/ui/Touchable';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { t } from '@/i18n';
import { extentOf, fitsOnPage, keptOnPage, type Marker, orientationOf, PAGE, type Turn } from '../../SignaturesUtils';
import type { PageLayout } from './PagePreview';
import { askBoxSize } from './SignatureSizeModal';

type Props = {
  layout: PageLayout;
  marker: Marker;
  /** Without it the marker only shows. */
  onChange?: (marker: Marker) => void;
  turns?: boolean;
  resizes?: boolean;
  onRemove?: () => void;
  /** Drawn upright, filling the marker; it is turned here. */
  children: ReactNode;
};

/** Where a signature goes on the page. The person drags it, and turns, sizes or removes it with the buttons above it. */
export function PageMarker({
  layout: { left, top, scale },
  marker,
  onChange,
  turns,
  resizes,
  onRemove,
  children,
}: Props) {
  // A marker that does not fit is not reported, so the caller's stays in force and the person is
  // told. One that fits is handed on as `keptOnPage` returns it.
  function change(changes: Partial<Marker>) {
    const changed = { ...marker, ...changes };
    if (fitsOnPage(changed)) onChange?.(keptOnPage(changed));
    else void showAlert(t('MSG_la_firma_se_sale_de_los_margenes_del_documento'));
  }
  // From the marker's corner to the finger, in points.
  const grip = useRef({ x: 0, y: 0 });
  // The page's own offset on the screen is not taken off. It is in the grip as well as in each
  // later reading, so it cancels out.
  const fingerOf = ({ nativeEvent }: GestureResponderEvent) => ({
    x: nativeEvent.pageX / scale,
    y: nativeEvent.pageY / scale,
  });

  const extent = extentOf(marker);
  // From points to screen units: with `left` 20 and `scale` 0.5, a marker at x 100 is drawn at 20
  // + 50 = 70.
  const box = {
    left: left + marker.x * scale,
    top: top + marker.y * scale,
    width: extent.width * scale,
    height: extent.height * scale,
  };
  // The content keeps the marker's own width and height and is rotated about its centre, while the
  // box around it takes its size from `extentOf`.
  const upright = {
    width: marker.width * scale,
    height: marker.height * scale,
    transform: [{ rotate: `${orientationOf(marker)}deg` }],
  };

  const buttons = [
    onRemove && ({ icon: 'xmark', label: t('MSG_eliminar'), press: onRemove } as const),
    turns &&
      ({
        icon: 'rotate-right',
        label: t('MVL_girar'),
        // Goes round in quarter turns: 270 + 90 is 360, which becomes 0.
        press: () => change({ turn: ((marker.turn + 90) % 360) as Turn }),
      } as const),
    resizes &&
      ({
        icon: 'pencil',
        label: t('MSG_ajustar_tamano'),
        // Closing the dialog gives no size, and then nothing changes.
        press: () => askBoxSize(marker).then((size) => size && change(size)),
      } as const),
  ].filter((button) => !!button);
  // The buttons start at the marker's left edge unless they would run past the page's right edge,
  // in which case the row moves left until it ends there.
  const buttonsLeft = Math.min(box.left, left + PAGE.width * scale - buttons.length * TOUCH_TARGET);

  return (
    <>
      <View
        testID="marker"
        hitSlop={10}
        style={[AppStyles.containerCentered, styles.placed, box]}
        onStartShouldSetResponder={() => !!onChange}
        onResponderTerminationRequest={() => false}
        onResponderGrant={(event) => {
          const { x, y } = fingerOf(event);
          grip.current = { x: x - marker.x, y: y - marker.y };
        }}
        onResponderMove={(event) => {
          const { x, y } = fingerOf(event);
          // Worked out from where the finger is, not from the last step, so moves that were
          // refused or corrected add no drift. At scale 0.5, a finger that goes from 200 to 210
          // moves the marker by 20 points.
          change({ x: x - grip.current.x, y: y - grip.current.y });
        }}
      >
        <View style={[styles.content, upright]}>{children}</View>
      </View>
      <View style={[styles.placed, styles.buttons, { left: buttonsLeft, top: box.top - TOUCH_TARGET }]}>
        {buttons.map(({ icon, label, press }) => (
          <Touchable key={icon} label={label} onPress={() => press()} style={AppStyles.containerCentered}>
            <View style={[AppStyles.containerCentered, styles.disc]}>
              <Icon name={icon} size={18} color={AppColors.white} />
            </View>
          </Touchable>
        ))}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  placed: { position: 'absolute' },
  content: { position: 'absolute', pointerEvents: 'none' },
  buttons: { flexDirection: 'row' },
  disc: { width: 32, height: 32, borderRadius: 16, backgroundColor: AppColors.secondary },
});
