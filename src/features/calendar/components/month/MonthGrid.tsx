/*
 * Draws a month as a foldable six-week grid, with dots for the events of each day and a header for
 * paging or going to today. The month and the chosen day belong to the parent: presses go up
 * through `onMonth` and `onDay` and come back as props, and only the folding animation lives here.
 * A cell has no date of its own in the data; it is worked out from its place in `dots`, so that
 * array must begin on the day that `firstInView` gives for the same month. Cells are memoized and
 * get plain values, so that choosing a day redraws few of them.
 */
import { memo, useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, Text, View } from 'react-native';
import { IconButton } from '@/components/ui/controls/IconButton';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, AppStyles, pageColumn } from '@/components/ui/theme';
import { DAY_MS } from '@/core/utils/durations';
import { getDefaultWeekdays } from '@/core/utils/SchedulesUtils';
import { sentenceCase } from '@/core/utils/text/letters';
import { t } from '@/i18n';
import { animationDriver } from '@/platform/animationDriver';
import { firstDayOf, firstInView, monthOf } from '../../days';
import { dayText, type Wall } from '../../wallClock';

const WEEK_HEIGHT = 44;
const WEEKDAYS_HEIGHT = 20;
/**
 * 48 for the header, 20 for the weekday names and 6 × 44 for the weeks make 332. The header's 48
 * is written again in its style, and the two must agree: the fold hides whatever exceeds this
 * height.
 */
const HEIGHT = 48 + WEEKDAYS_HEIGHT + 6 * WEEK_HEIGHT;

type Props = {
  /**
   * A running count of months, so the arrows need no care at the turn of a year: January 2026 is
   * 2026 × 12 = 24312, and one less is December 2025.
   */
  month: number;
  /**
   * Must be a midnight, as must `today`, because cells are matched with them by strict equality.
   */
  day: Wall;
  today: Wall;
  /** The colours of each day in view. */
  dots: string[][];
  folded: boolean;
  onMonth: (month: number) => void;
  onDay: (day: Wall) => void;
};

export function MonthGrid({ month, day, today, dots, folded, onMonth, onDay }: Props) {
  // The initializer makes one animated value for the component's whole life. It starts open, so a
  // grid that is mounted folded closes from full height.
  const [shown] = useState(() => new Animated.Value(1));
  useEffect(() => {
    // `useNativeDriver` has to come after the spread to win over it: height is a layout property,
    // which the native driver can't animate. Folding again midway continues from the current
    // height.
    Animated.timing(shown, {
      toValue: folded ? 0 : 1,
      duration: 250,
      easing: Easing.linear,
      ...animationDriver,
      useNativeDriver: false,
    }).start();
  }, [folded, shown]);

  const thisYear = Math.floor(month / 12) === Math.floor(monthOf(today) / 12);
  const from = firstInView(month);
  // Folded content stays mounted at height 0, so it also has to be hidden from screen readers.
  return (
    <Animated.View
      aria-hidden={folded}
      style={[styles.fold, { opacity: shown, height: Animated.multiply(shown, HEIGHT) }]}
    >
      <View style={styles.header}>
        <Text role="heading" style={styles.title}>
          {sentenceCase(dayText(firstDayOf(month), thisYear ? 'MMMM' : 'MMM YYYY'))}
        </Text>
        <IconButton size={18} icon="chevron-left" label={t('MVL_mes_anterior')} onPress={() => onMonth(month - 1)} />
        <IconButton size={18} icon="chevron-right" label={t('MVL_mes_siguiente')} onPress={() => onMonth(month + 1)} />
        <Touchable label={sentenceCase(t('MSG_hoy'))} onPress={() => onDay(today)} style={AppStyles.containerCentered}>
          <View style={styles.leaf}>
            <Text allowFontScaling={false} style={styles.leafText}>
              {dayText(today, 'DD')}
            </Text>
          </View>
        </Touchable>
      </View>
      <View aria-hidden style={styles.days}>
        {getDefaultWeekdays({ veryShortMode: true }).map((name) => (
          <Text key={name} allowFontScaling={false} style={styles.weekday}>
            {name}
          </Text>
        ))}
      </View>
      <View role="radiogroup" aria-label={t('MSG_fecha')} style={styles.days}>
        {dots.map((colors, index) => {
          // March 2026 begins on a Sunday, so its grid starts on Monday 23 February and index 6 is
          // the 1st. Fixed steps of a day are exact here because wall times are handled as UTC,
          // which has no clock changes.
          const date = from + index * DAY_MS;
          const looks = { selected: date === day, isToday: date === today, outside: monthOf(date) !== month };
          // biome-ignore lint/suspicious/noArrayIndexKey: a place in the grid is reused from month to month
          return <Day key={index} date={date} colors={colors.join(';')} onPress={onDay} {...looks} />;
        })}
      </View>
    </Animated.View>
  );
}

type DayProps = {
  date: Wall;
  /**
   * The day's colours joined by semicolons. A string compares by value, whereas a fresh array
   * would make memo redraw the cell each time.
   */
  colors: string;
  selected: boolean;
  isToday: boolean;
  outside: boolean;
  /**
   * Takes the day as an argument so that one function serves the whole grid; a closure for each
   * cell would defeat memo.
   */
  onPress: (day: Wall) => void;
};

const Day = memo(function Day({ date, colors, selected, isToday, outside, onPress }: DayProps) {
  // The cell shows just a number, so its spoken label gives the full date and says in words that
  // there are events, which the dots tell only by colour.
  const name = dayText(date, 'dddd, LL');
  // Later styles win in the number's list: a chosen day is white even when it is today, and today
  // keeps its highlight even outside the month.
  return (
    <Touchable
      role="radio"
      aria-checked={selected}
      label={colors ? `${name}. ${t('MSG_eventos')}` : name}
      onPress={() => onPress(date)}
      style={styles.day}
    >
      <View style={[styles.circle, selected && styles.selected]}>
        <Text
          maxFontSizeMultiplier={1.2}
          style={[styles.number, outside && styles.outside, isToday && styles.today, selected && styles.selectedNumber]}
        >
          {new Date(date).getUTCDate()}
        </Text>
        {!!colors && <Dots colors={colors} />}
      </View>
    </Touchable>
  );
});

/**
 * Splitting an empty string would still give one piece, and so one dot without colour. That is why
 * the cell renders this only when it has colours.
 */
const Dots = memo(function Dots({ colors }: { colors: string }) {
  return (
    <View style={styles.dots}>
      {colors.split(';').map((backgroundColor, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: colours repeat
        <View key={index} style={[styles.dot, { backgroundColor }]} />
      ))}
    </View>
  );
});

/**
 * Rounded down on purpose of fit: 7 × 14.28 is 99.96%, while 14.29 would make 100.03% and wrap the
 * seventh day onto the next line.
 */
const SEVENTH = '14.28%';

const styles = StyleSheet.create({
  fold: { ...pageColumn, overflow: 'hidden', paddingHorizontal: 8 },
  header: { flexDirection: 'row', alignItems: 'center', height: 48, paddingLeft: 10 },
  title: { flex: 1, fontSize: 18, fontWeight: '500', color: AppColors.secondary },
  leaf: {
    width: 26,
    height: 26,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderTopWidth: 5,
    borderRadius: 5,
    borderColor: AppColors.highlight,
  },
  leafText: { fontSize: 12, fontWeight: 'bold', color: AppColors.highlight },
  days: { flexDirection: 'row', flexWrap: 'wrap' },
  weekday: {
    width: SEVENTH,
    height: WEEKDAYS_HEIGHT,
    fontSize: 13,
    textAlign: 'center',
    color: AppColors.closeIconColor,
  },
  day: { width: SEVENTH, minWidth: 0, height: WEEK_HEIGHT, alignItems: 'center' },
  circle: { width: 38, height: 38, borderRadius: 19, alignItems: 'center', justifyContent: 'center' },
  selected: { backgroundColor: 'rgba(255, 0, 99, 0.6)' },
  number: { fontSize: 15, color: AppColors.secondary },
  outside: { color: AppColors.placeholder },
  today: { fontSize: 18, fontWeight: 'bold', color: AppColors.highlight },
  selectedNumber: { fontSize: 18, fontWeight: 'bold', color: AppColors.white },
  dots: { position: 'absolute', bottom: 3, flexDirection: 'row', gap: 1.5 },
  dot: { width: 5, height: 5, borderRadius: 2.5 },
});
