/*
 * Lets the user choose a colour by dragging on a wheel for hue and saturation, moving a slider for
 * brightness, or tapping a swatch. The position is kept as hue, saturation and brightness, because
 * a hexadecimal colour cannot hold the hue of a grey. A drag changes only this local state; the
 * caller hears of a colour when the finger lifts or a swatch is tapped, and answers with a new
 * `color`, which is then compared with the local state.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Slider } from '@/components/ui/controls/Slider';
import { DragArea } from '@/components/ui/gestures/DragArea';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';
import { BrightnessTrack } from './BrightnessTrack';
import { colorAt, type Hsv, pointOf, toHex, toHsv } from './hsv';
import { WheelPicture } from './WheelPicture';

/**
 * Written in lower case with six digits, as `toHex` writes them, because a swatch counts as chosen
 * only when its text equals the shown colour exactly.
 */
const SWATCHES = [
  '#ffffff',
  '#000000',
  '#888888',
  '#ed1c24',
  '#d11cd5',
  '#1633e6',
  '#00aeef',
  '#00c85d',
  '#57ff0a',
  '#ffde17',
  '#f26522',
];
const THUMB = 40;

type ColorWheelProps = { color: string; onChangeComplete: (color: string) => void };

export function ColorWheel({ color, onChangeComplete }: ColorWheelProps) {
  // The wheel's diameter, 0 until the layout is known. A room of 500 by 300 gives 300 - 40 = 260,
  // which leaves half a thumb free above and below, so the thumb still fits when it sits on the
  // rim.
  const [size, setSize] = useState(0);
  // `color` is the property for which `hsv` was last set, so a difference between the two reveals
  // a new value from the caller.
  const [state, setState] = useState({ color, hsv: toHsv(color) });
  // Black and the greys do not tell their hue, so the wheel keeps its own while it means the same colour.
  if (state.color !== color) setState({ color, hsv: toHex(state.hsv) === color ? state.hsv : toHsv(color) });
  const { hsv } = state;
  // Changes at once, while `hsv` waits for the next render, so `drop` reads the last move from
  // here.
  const dragged = useRef(hsv);

  // The slider changes only the brightness, so the other values are taken over. Storing the
  // present `color` keeps the dragged state from being taken for outdated before the drop. Pure
  // red at brightness 0.5 is dropped as "#800000"; when that comes back as `color`, it equals the
  // local state and the position stays exactly where it was.
  const drag = (change: Partial<Hsv>) => {
    dragged.current = { ...hsv, ...change };
    setState({ color, hsv: dragged.current });
  };
  const drop = () => onChangeComplete(toHex(dragged.current));

  const radius = size / 2;
  // Saturation is the share of the way to the rim: with a radius of 130, hue 0 and saturation 0.5,
  // the thumb lies 65 to the right of the centre.
  const thumb = pointOf(hsv.hue, hsv.saturation * radius);
  const shown = toHex(hsv);

  return (
    <View style={styles.picker}>
      <View
        style={styles.room}
        onLayout={({ nativeEvent: { layout } }) =>
          setSize(Math.max(Math.min(layout.width, layout.height, 380) - THUMB, 0))
        }
      >
        {size > THUMB && (
          <DragArea
            role="img"
            aria-label={t('MVL_rueda_de_color')}
            style={{ width: size, height: size }}
            // From black, every hue would be black again.
            onDrag={(x, y) => drag({ ...colorAt(x / radius - 1, y / radius - 1), brightness: hsv.brightness || 1 })}
            onDrop={drop}
          >
            <WheelPicture size={size} />
            <View
              style={[
                styles.thumb,
                {
                  position: 'absolute',
                  left: radius + thumb.x - THUMB / 2,
                  top: radius + thumb.y - THUMB / 2,
                  backgroundColor: shown,
                },
              ]}
            />
          </DragArea>
        )}
      </View>
      <Slider
        label={t('MVL_brillo')}
        value={hsv.brightness * 100}
        max={100}
        onChange={(percent) => drag({ brightness: percent / 100 })}
        onChangeComplete={drop}
        track={<BrightnessTrack color={toHex({ ...hsv, brightness: 1 })} />}
        thumbStyle={[styles.thumb, styles.barThumb, { backgroundColor: shown }]}
        style={styles.bar}
      />
      <View role="radiogroup" aria-label={t('MSG_color')} style={styles.swatches}>
        {SWATCHES.map((swatch) => (
          <Touchable
            key={swatch}
            role="radio"
            label={`${t('MSG_color')} ${swatch}`}
            aria-checked={swatch === shown}
            onPress={() => onChangeComplete(swatch)}
            style={[styles.target, swatch === shown && styles.chosen]}
          >
            <View style={[styles.swatch, { backgroundColor: swatch }]} />
          </Touchable>
        ))}
      </View>
    </View>
  );
}

/**
 * `barThumb` follows `thumb` in the style list and so overrides its size. `target` has a
 * transparent border from the start, so choosing a swatch changes only the colour and shifts
 * nothing.
 */
const styles = StyleSheet.create({
  picker: { flex: 1, gap: 8, paddingBottom: 12, overflow: 'hidden', userSelect: 'none' },
  room: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  thumb: {
    width: THUMB,
    height: THUMB,
    borderRadius: THUMB / 2,
    borderWidth: 3,
    borderColor: AppColors.white,
    boxShadow: '0 1px 4px rgba(0, 0, 0, 0.5)',
  },
  bar: { marginHorizontal: 20 },
  barThumb: { width: 30, height: 30 },
  swatches: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 6, paddingHorizontal: 30 },
  target: { width: 46, height: 46, alignItems: 'center', borderRadius: 23, borderWidth: 2, borderColor: 'transparent' },
  chosen: { borderColor: AppColors.primary },
  swatch: { width: 36, height: 36, borderRadius: 18, borderWidth: 1, borderColor: AppColors.gray },
});
