/*
 * Collects a PIN digit by digit and hands it over with the last one, without a confirm key.
 * `typed` holds just the unfinished entry and is emptied on completion, so the parent can use the
 * same keypad for the next try. The parent owns the error, and the digit keys are disabled for as
 * long as it is passed in.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { t } from '@/i18n';

/**
 * The length of this list is the length of the PIN. The dots, the spoken total and the test for
 * completion all follow it.
 */
const PLACES = [0, 1, 2, 3];
/**
 * In the order of the keys on screen, with 0 last so that it falls in the bottom row.
 */
const DIGITS = [...'1234567890'];
const KEY_SIZE = 68;
const GAP = 20;

type Props = {
  /** Shown under the dots. The keys rest meanwhile. */
  error?: string;
  /**
   * Gets the digits as a string, so leading zeros survive.
   */
  onComplete: (pin: string) => void;
};

export function PinKeypad({ error, onComplete }: Props) {
  const [typed, setTyped] = useState('');

  function press(digit: string) {
    // With "12" typed, a 3 gives "123", which is kept. A 4 then completes "1234": the dots empty
    // and the PIN goes to the parent.
    const pin = typed + digit;
    const complete = pin.length === PLACES.length;
    setTyped(complete ? '' : pin);
    if (complete) onComplete(pin);
  }

  return (
    <View style={styles.pad}>
      <View
        role="img"
        aria-label={t('MVL_digitos_escritos', { count: typed.length, total: PLACES.length })}
        style={styles.dots}
      >
        {PLACES.map((place) => (
          <View key={place} style={[styles.dot, place < typed.length && styles.filled]} />
        ))}
      </View>
      <Text role="alert" style={styles.error}>
        {error}
      </Text>
      <View style={styles.keys}>
        {DIGITS.map((digit) => (
          <Touchable
            key={digit}
            label={digit}
            disabled={!!error}
            onPress={() => press(digit)}
            style={[styles.key, styles.digitKey]}
          >
            <Text allowFontScaling={false} style={styles.digit}>
              {digit}
            </Text>
          </Touchable>
        ))}
        <Touchable
          label={t('MSG_borrar')}
          disabled={!typed}
          onPress={() => setTyped(typed.slice(0, -1))}
          style={styles.key}
        >
          <Icon name="delete-left" size={32} color={AppColors.white} />
        </Touchable>
      </View>
    </View>
  );
}

/**
 * The width of `keys` is 3 * 68 + 2 * 20 = 244, exactly three keys and their gaps. Eleven keys
 * leave 0 and delete for the fourth row, and `flex-end` moves them right, which puts 0 under the
 * 8.
 */
const styles = StyleSheet.create({
  pad: { alignItems: 'center', gap: 12 },
  dots: { flexDirection: 'row', gap: 18, marginTop: 12 },
  dot: { width: 14, height: 14, borderRadius: 7, borderWidth: 1.5, borderColor: AppColors.white },
  filled: { backgroundColor: AppColors.white },
  error: { minHeight: 22, fontSize: 15, fontWeight: '500', color: AppColors.selectedItem },
  keys: {
    width: 3 * KEY_SIZE + 2 * GAP,
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    columnGap: GAP,
    rowGap: 14,
  },
  key: { width: KEY_SIZE, height: KEY_SIZE, alignItems: 'center', borderRadius: KEY_SIZE / 2 },
  digitKey: { backgroundColor: 'rgba(255, 255, 255, 0.16)' },
  digit: { fontSize: 28, color: AppColors.white },
});
