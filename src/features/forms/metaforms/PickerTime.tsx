/*
 * Shows a dialog in which hour, minute and second are chosen from three scrolling columns, and
 * gives the choice back as one string. The incoming text is split into three numbers once, when
 * the dialog mounts, and presses then change a local copy of them. The caller's promise gets a
 * value through resolve when the choice is confirmed; cancelling or closing goes through dismiss
 * and drops what was picked.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { type OverlayControls, openOverlay } from '@/components/ui/overlays/openOverlay';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { List } from '@/components/ui/screen/List';
import { TOUCH_TARGET, Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { twoDigits } from '@/core/utils/durations';
import { generateArray } from '@/core/utils/numbers';
import { sentenceCase } from '@/core/utils/text/letters';
import { t } from '@/i18n';

/**
 * Turns a count into a last value: upTo(24) passes 0 and 23 as the bounds, so that 24 itself is
 * not offered.
 */
const upTo = (length: number) => generateArray(0, length - 1);

/**
 * The order is that of the parts in "HH:mm:ss". The index of a column here also picks its part of
 * the split text, its entry in the numbers and its place in the joined result, so reordering the
 * columns would change the format.
 */
const COLUMNS = [
  ['MSG_hora', upTo(24)],
  ['MSG_minutos', upTo(60)],
  ['MSG_segundos', upTo(60)],
] as const;

function PickerTime({ from, resolve, dismiss }: OverlayControls<string> & { from: string }) {
  // A part that is absent or not numeric becomes 0: "08:30" gives [8, 30, 0], since
  // Number(undefined) is NaN.
  const [atFirst] = useState(() => COLUMNS.map((_, place) => Number(from.split(':')[place]) || 0));
  // The starting numbers stay apart from the current ones because they set where the lists open.
  // That is two rows before the chosen one, to leave some context above it: 30 opens at row 28,
  // and 1 is held at row 0 by Math.max. The offsets count on rows exactly TOUCH_TARGET high.
  const [numbers, setNumbers] = useState(atFirst);
  return (
    <AppModal variant="dialog" label={t('MSG_selector_de_hora')} onClose={dismiss}>
      <Text style={styles.title}>{t('MSG_selector_de_hora')}</Text>
      <View style={styles.columns}>
        {COLUMNS.map(([name, values], place) => (
          <View key={name} role="radiogroup" aria-label={sentenceCase(t(name))} style={styles.column}>
            <Text style={styles.name}>{sentenceCase(t(name))}</Text>
            <List
              data={values}
              extraData={numbers}
              keyExtractor={String}
              initialScrollIndex={Math.max(0, (atFirst[place] ?? 0) - 2)}
              getItemLayout={(_, index) => ({ index, length: TOUCH_TARGET, offset: TOUCH_TARGET * index })}
              renderItem={({ item }) => (
                <Touchable
                  role="radio"
                  label={String(item)}
                  aria-checked={item === numbers[place]}
                  onPress={() => setNumbers(numbers.map((number, own) => (own === place ? item : number)))}
                  style={item === numbers[place] && styles.chosen}
                >
                  <Text style={styles.number}>{item}</Text>
                </Touchable>
              )}
            />
          </View>
        ))}
      </View>
      <FooterScreen
        cancelBtnText={t('MSG_cancelar').toUpperCase()}
        cancelBtnAction={dismiss}
        confirmBtnText={t('MSG_aceptar').toUpperCase()}
        confirmBtnAction={() => resolve(numbers.map(twoDigits).join(':'))}
      />
    </AppModal>
  );
}

/** Asks for a time to the second, as "HH:mm:ss". */
export const pickTime = (from: string) => openOverlay<string>((controls) => <PickerTime {...controls} from={from} />);

const styles = StyleSheet.create({
  title: { padding: 20, fontSize: 20, fontWeight: '500', color: AppColors.textPrimary },
  columns: { flexShrink: 1, flexDirection: 'row', gap: 8, height: 260, paddingHorizontal: 16 },
  column: { flex: 1 },
  name: { marginBottom: 6, textAlign: 'center', color: AppColors.closeIconColor },
  chosen: { borderRadius: 8, backgroundColor: `${AppColors.primary}33` },
  number: { fontSize: 18, textAlign: 'center', color: AppColors.textPrimary },
});
