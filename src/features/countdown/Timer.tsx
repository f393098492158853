/*
 * Draws a countdown as a card with a dial, a name, the time left and the whole length. `Timer`
 * works out everything from the timer's length and its end on the clock, so it counts no ticks and
 * is right again at the next render after a pause. `Countdown` feeds it the device's own timer
 * from the store and adds the buttons to delete and share it.
 */
import { type ReactNode, useState } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import Svg, { Circle } from 'react-native-svg';
import { getPaleteValues, lighten, pickTextColorBasedOnBgColor, timers } from '@/components/ui/ColorUtils';
import { IconButton } from '@/components/ui/controls/IconButton';
import { Icon } from '@/components/ui/icons/Icon';
import { AppColors } from '@/components/ui/theme';
import { useNow } from '@/components/ui/useNow';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { millisecondsToCountdown } from '@/core/utils/durations';
import { clamp, getRandomInt } from '@/core/utils/numbers';
import { t } from '@/i18n';
import { resetAssistantTimer, shareTimer } from './countdown';
import type { TimerRecord } from './records';

function randomColor() {
  const colors = getPaleteValues(timers);
  return colors[getRandomInt(0, colors.length - 1)];
}

/** Some of the palette's colours are as dark as the card. */
const onDarkCard = (color: string = AppColors.white) => pickTextColorBasedOnBgColor(color, lighten(color, 35), color);

/**
 * In a timer, `tiempo` is a length in seconds and `caduca` the moment of its end in milliseconds
 * since the epoch.
 */
type Props = { timer: TimerRecord; style?: StyleProp<ViewStyle>; children?: ReactNode };

/** A countdown, as a chat shows one that was shared. `children` are its buttons. */
export function Timer({ timer, style, children }: Props) {
  // Passed as an initializer, so a colour is drawn once per mount. Drawn in the body, it would
  // change with each tick.
  const [ownColor] = useState(randomColor);
  const total = timer.tiempo * 1000;
  const now = useNow(timer.caduca > Date.now());
  // The clamp covers ends that do not fit the length. A 60-second timer whose end lies 90 seconds
  // ahead, as when the sender's clock is fast, shows 60 seconds, and a `caduca` of -1 shows zero.
  const left = clamp(timer.caduca - now, 0, total);
  const color = left > 0 ? onDarkCard(timer.color ?? ownColor) : AppColors.highlight;
  return (
    <View style={[styles.card, style]}>
      <View style={styles.dial}>
        <Icon name="glyph-quelva-crono" size={DIAL} color={color} />
        <Pie progress={1 - left / total} color={color} />
      </View>
      <View role="timer" style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {timer.nombre || t('MSG_temporizador')}
        </Text>
        {/* Rounded up, so that it reads zero only when the time is over. */}
        <Text numberOfLines={1} adjustsFontSizeToFit style={styles.left}>
          {millisecondsToCountdown(Math.ceil(left / 1000) * 1000)}
        </Text>
        <Text style={styles.total}>{millisecondsToCountdown(total)}</Text>
      </View>
      {children}
    </View>
  );
}

/**
 * The disc is centred across the dial: (54 - 36) / 2 leaves 9 on either side.
 */
const DIAL = 54;
const PIE = 36;

/** A ring as thick as its disc, so that a dash of it is a slice. */
function Pie({ progress, color }: { progress: number; color?: string }) {
  // The length of the ring's middle line: its radius is PIE / 4 = 9, so 2π × 9 ≈ 56.5. The stroke
  // is 18 wide and reaches from the centre to the edge. At a progress of 0.25 the dash is about
  // 14.1 long, a quarter of the disc, and the gap of a full round keeps a second dash from
  // appearing.
  const round = (Math.PI * PIE) / 2;
  return (
    <View aria-hidden style={styles.pie}>
      <Svg width={PIE} height={PIE}>
        <Circle
          cx={PIE / 2}
          cy={PIE / 2}
          r={PIE / 4}
          fill="none"
          stroke={color}
          strokeWidth={PIE / 2}
          strokeDasharray={[round * progress, round]}
        />
      </Svg>
    </View>
  );
}

/** The device's own countdown with its buttons; nothing while there is none. */
export function Countdown({ style }: Pick<Props, 'style'>) {
  const dispatch = useAppDispatch();
  const tiempo = useAppSelector(({ countdown }) => countdown.timer);
  const expires = useAppSelector(({ countdown }) => countdown.expires);
  // Kept here and not left to `Timer`, so that the shared message carries the colour this card was
  // given.
  const [color] = useState(randomColor);
  // A length of 0 means that there is no countdown. The return stands after the hooks, which must
  // run in every render.
  if (!tiempo) return null;

  function share() {
    const now = Date.now();
    // An end that has passed is sent as -1, which a receiving `Timer` shows as zero. One still
    // ahead is sent as it is, so the copy ends at the same moment.
    const caduca = expires > now ? expires : -1;
    shareTimer({ idTemporizador: now, nombre: t('MSG_temporizador'), color, tiempo, caduca });
  }

  return (
    <Timer timer={{ color, tiempo, caduca: expires }} style={style}>
      <IconButton
        icon="trash-can"
        color={AppColors.white}
        label={t('MSG_eliminar')}
        onPress={() => dispatch(resetAssistantTimer())}
      />
      <IconButton icon="share-nodes" color={AppColors.white} label={t('MSG_compartir')} onPress={share} />
    </Timer>
  );
}

/**
 * An SVG circle starts its dash at three o'clock; the turn of -90 degrees makes the slice grow
 * from twelve. The E6 added to the card's colour is an alpha of about 90%.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    padding: 10,
    borderRadius: 14,
    backgroundColor: `${AppColors.secondary}E6`,
  },
  dial: { width: DIAL, height: DIAL },
  pie: { position: 'absolute', left: (DIAL - PIE) / 2, top: 13, opacity: 0.4, transform: [{ rotate: '-90deg' }] },
  texts: { flexGrow: 1, flexShrink: 1, paddingHorizontal: 4 },
  name: { fontSize: 14, fontWeight: 'bold', color: AppColors.white },
  left: { fontSize: 22, fontVariant: ['tabular-nums'], color: AppColors.white },
  total: { fontSize: 13, fontVariant: ['tabular-nums'], color: AppColors.white },
});
