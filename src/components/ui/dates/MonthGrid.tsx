/*
 * Shows one month of days with arrows to neighbouring months, or a list of years in its place. The
 * month on view is state of its own, apart from the picked value, so paging through months picks
 * nothing. Tapping a day or a year sends a new value to `onChange`, and the parent may clamp it
 * before passing it back.
 */
import type { Dayjs } from 'dayjs';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, AppFonts } from '@/components/ui/theme';
import { t } from '@/i18n';
import { IconButton } from '../controls/IconButton';
import { useToday } from '../useToday';
import { Cell, gridStyles } from './Cell';
import { isOffered, type Limits, onDay, weeksOf, within } from './dateRules';
import { dateText } from './dateTexts';
import { YearGrid } from './YearGrid';

type Props = { value: Dayjs; limits: Limits; onChange: (value: Dayjs) => void };

export function MonthGrid({ value, limits, onChange }: Props) {
  // Only its month and year matter. It starts at the value and doesn't follow later changes to it,
  // which is why `chooseYear` sets it by hand.
  const [month, setMonth] = useState(value);
  const [choosingYear, setChoosingYear] = useState(false);
  const weeks = weeksOf(month);
  const today = useToday();

  // Gives an arrow its state and action. The target month is offered if any part of it lies within
  // the limits: with a first day of 20 March, March can still be reached from April. Day.js
  // shortens the day where needed, so 31 January plus one month is in February, not March.
  const stepBy = (months: number) => {
    const next = month.add(months, 'month');
    return { disabled: choosingYear || !isOffered(next, 'month', limits), onPress: () => setMonth(next) };
  };
  // The year is applied to the picked value, so the view returns to that value's month even if
  // another was on show. It repeats the parent's clamp to land on the same month: with a last day
  // of 5 April 2026, a value of 20 September 2025 moved to 2026 becomes 5 April, and April is
  // shown.
  const chooseYear = (year: number) => {
    onChange(value.year(year));
    setMonth(within(value.year(year), limits));
    setChoosingYear(false);
  };

  // Days of neighbouring months are left as gaps of the same height, so every day stays under its
  // weekday and the six rows remain.
  return (
    <View>
      <View style={gridStyles.row}>
        <Touchable
          label={`${dateText(month, 'month')}. ${t('MSG_ano')}`}
          aria-expanded={choosingYear}
          onPress={() => setChoosingYear(!choosingYear)}
          style={styles.month}
        >
          <Text style={styles.monthText}>{dateText(month, 'month')}</Text>
          <Icon name={choosingYear ? 'angle-up' : 'angle-down'} size={14} color={AppColors.closeIconColor} />
        </Touchable>
        <IconButton size={18} icon="chevron-left" label={t('MVL_mes_anterior')} {...stepBy(-1)} />
        <IconButton size={18} icon="chevron-right" label={t('MVL_mes_siguiente')} {...stepBy(1)} />
      </View>
      {choosingYear ? (
        <YearGrid value={month} limits={limits} onChoose={chooseYear} />
      ) : (
        <View role="radiogroup" aria-label={t('MSG_fecha')}>
          <View aria-hidden style={[gridStyles.row, styles.weekdays]}>
            {weeks[0]?.map((day) => (
              <Text key={day.day()} style={[gridStyles.caption, styles.weekday]}>
                {day.format('dd')}
              </Text>
            ))}
          </View>
          {weeks.map((week) => (
            <View key={week[0]?.valueOf()} style={gridStyles.row}>
              {week.map((day) =>
                day.isSame(month, 'month') ? (
                  <Cell
                    key={day.day()}
                    text={day.format('D')}
                    label={dateText(day, 'day')}
                    selected={day.isSame(value, 'day')}
                    current={day.isSame(today, 'day')}
                    disabled={!isOffered(day, 'day', limits)}
                    onPress={() => onChange(onDay(value, day))}
                  />
                ) : (
                  <View key={day.day()} style={gridStyles.gap} />
                ),
              )}
            </View>
          ))}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  month: { flex: 1, flexDirection: 'row', gap: 6, paddingLeft: 12 },
  monthText: { ...AppFonts.b, fontSize: 16, lineHeight: 21, color: AppColors.textPrimary },
  weekdays: { height: 28 },
  weekday: { flex: 1, textAlign: 'center', textTransform: 'capitalize' },
});
