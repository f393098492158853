/*
 * Lists the years around the chosen one in a scrolling grid, opened with the chosen year in view.
 * The range is cut to the limits first, so its cells need no disabled state.
 */
import dayjs, { type Dayjs } from 'dayjs';
import { useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { generateArray } from '@/core/utils/numbers';
import { t } from '@/i18n';
import { CELL_HEIGHT, Cell } from './Cell';
import type { Limits } from './dateRules';

const COLUMNS = 4;
/**
 * Equals the weekday row of 28 plus six weeks in `MonthGrid`, so swapping the two keeps the
 * dialog's height.
 */
const HEIGHT = 6 * CELL_HEIGHT + 28;

type Props = { value: Dayjs; limits: Limits; onChoose: (year: number) => void };

export function YearGrid({ value, limits, onChoose }: Props) {
  const scroll = useRef<ScrollView>(null);
  const chosen = value.year();
  const now = dayjs().year();
  // Far enough back for a date of birth.
  const first = Math.max(limits.first?.year() ?? 0, chosen - 110);
  // Without a last limit, `Infinity` lets the 50 years ahead decide.
  const last = Math.min(limits.last?.year() ?? Infinity, chosen + 50);
  const years = generateArray(first, last);
  // For 2026 without limits the list starts at 1916: 110 / 4 rounds down to row 27, whose top is
  // 1188. Scrolling to three rows less, 1056, leaves earlier years visible above it.
  const chosenTop = Math.floor((chosen - first) / COLUMNS) * CELL_HEIGHT;

  return (
    <ScrollView
      ref={scroll}
      nestedScrollEnabled
      style={styles.scroll}
      onContentSizeChange={() => scroll.current?.scrollTo({ y: chosenTop - 3 * CELL_HEIGHT, animated: false })}
    >
      <View role="radiogroup" aria-label={t('MSG_ano')} style={styles.years}>
        {years.map((year) => (
          <View key={year} style={styles.year}>
            <Cell
              text={String(year)}
              selected={year === chosen}
              current={year === now}
              onPress={() => onChoose(year)}
            />
          </View>
        ))}
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  scroll: { height: HEIGHT },
  years: { flexDirection: 'row', flexWrap: 'wrap' },
  year: { width: `${100 / COLUMNS}%`, flexDirection: 'row' },
});
