/*
 * Picks a time of day from a grid of hours and a grid of five-minute marks, with minus and plus
 * buttons for single minutes. It holds no state: each press builds a new moment from `value` and
 * passes it to `onChange`, leaving the date as it is.
 */
import type { Dayjs } from 'dayjs';
import { StyleSheet, Text, View } from 'react-native';
import { twoDigits } from '@/core/utils/durations';
import { t } from '@/i18n';
import { IconButton } from '../controls/IconButton';
import { Cell, gridStyles } from './Cell';
import { isOffered, type Limits } from './dateRules';

/**
 * Counts on from row to row: with step 5, row 1 and column 2 give (6 + 2) * 5 = 40.
 */
const inRowsOfSix = (rows: number, step: number) =>
  Array.from({ length: rows }, (_, row) => Array.from({ length: 6 }, (_, column) => (row * 6 + column) * step));

/**
 * Hours run from 0 to 23, minutes from 0 to 55 in fives. At a minute such as 07 no minute cell is
 * selected.
 */
const numbers = { hour: inRowsOfSix(4, 1), minute: inRowsOfSix(2, 5) };

type Props = { value: Dayjs; limits: Limits; onChange: (value: Dayjs) => void };

/** Two taps for a round time; the steps reach every minute between. */
export function TimeGrid({ value, limits, onChange }: Props) {
  // A cell replaces one unit and keeps the other. An hour is offered if any minute of it is
  // allowed: with a first time of 08:30 and a value of 10:10, hour 8 can be tapped and gives
  // 08:10, which the caller must clamp.
  const grid = (unit: 'hour' | 'minute', label: string) => (
    <View role="radiogroup" aria-label={label}>
      {numbers[unit].map((row) => (
        <View key={row[0]} style={gridStyles.row}>
          {row.map((number) => (
            <Cell
              key={number}
              text={twoDigits(number)}
              selected={value.get(unit) === number}
              disabled={!isOffered(value.set(unit, number), unit, limits)}
              onPress={() => onChange(value.set(unit, number))}
            />
          ))}
        </View>
      ))}
    </View>
  );
  // A step may cross the hour but not midnight: 09:59 goes to 10:00, while plus is disabled at
  // 23:59 because the date would change.
  const stepBy = (minutes: number) => {
    const next = value.add(minutes, 'minute');
    return {
      disabled: !next.isSame(value, 'day') || !isOffered(next, 'minute', limits),
      onPress: () => onChange(next),
    };
  };

  return (
    <View>
      <View style={[gridStyles.row, styles.hours]}>
        <Text style={[gridStyles.caption, styles.caption]}>{t('MSG_hora')}</Text>
      </View>
      {grid('hour', t('MSG_hora'))}
      <View style={gridStyles.row}>
        <Text style={[gridStyles.caption, styles.caption]}>{t('MSG_minuto')}</Text>
        <IconButton size={18} icon="minus" label={t('MVL_un_minuto_menos')} {...stepBy(-1)} />
        <Text aria-hidden style={gridStyles.caption}>
          {value.format('mm')}
        </Text>
        <IconButton size={18} icon="plus" label={t('MVL_un_minuto_mas')} {...stepBy(1)} />
      </View>
      {grid('minute', t('MSG_minuto'))}
    </View>
  );
}

const styles = StyleSheet.create({ hours: { height: 28 }, caption: { flex: 1, paddingLeft: 12 } });
