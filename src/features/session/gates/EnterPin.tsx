/*
 * Checks a typed PIN against the stored one and shows one of three views: the keypad, a countdown
 * while entry is locked, or the page for a forgotten PIN. The failures and the lock are kept by
 * pinAttempts, and `lockMs` is just a copy of the time left for rendering. The way to the reset
 * page stays open during a lock.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { Icon } from '@/components/ui/icons/Icon';
import { AppColors } from '@/components/ui/theme';
import { getPinCode } from '@/core/storage/secure';
import { twoDigits } from '@/core/utils/durations';
import { t } from '@/i18n';
import { PinKeypad } from './PinKeypad';
import { PinPage } from './PinPage';
import { countWrongPin, forgetWrongPins, LOCK_MS, MAX_ATTEMPTS, remainingLockMs } from './pinAttempts';
import { useBriefError } from './useBriefError';

type Props = { onValid: () => void; onReset: () => void };

function minutesAndSeconds(ms: number) {
  // Rounding up keeps the countdown above zero while the lock still holds: 400 ms left counts as 1
  // second, not 0.
  const seconds = Math.ceil(ms / 1000);
  return `${Math.floor(seconds / 60)}:${twoDigits(seconds % 60)}`;
}

export function EnterPin({ onValid, onReset }: Props) {
  const [forgotten, setForgotten] = useState(false);
  // Passed as an initialiser, so a lock from an earlier opening shows on the first render.
  const [lockMs, setLockMs] = useState(remainingLockMs);
  const [error, showError] = useBriefError(t('MSG_codigo_pin_incorrecto'), 1000);
  const locked = lockMs > 0;

  // Depends on `locked` and not on `lockMs`, so one interval serves the whole lock instead of a
  // new one for each tick. Each tick reads the time left anew, so late ticks add no error. At 0
  // `locked` turns false, the interval is cleared and the keypad returns.
  useEffect(() => {
    if (!locked) return;
    const timer = setInterval(() => setLockMs(remainingLockMs()), 250);
    return () => clearInterval(timer);
  }, [locked]);

  async function check(pin: string) {
    if (pin === (await getPinCode())) {
      forgetWrongPins();
      return onValid();
    }
    // Must come before the time is read: the fifth wrong PIN writes the lock, and the next line
    // picks it up to switch to the countdown.
    countWrongPin();
    setLockMs(remainingLockMs());
    showError();
  }

  if (forgotten) return <ResetPin onReset={onReset} onBack={() => setForgotten(false)} />;
  const footer = { link: t('MVL_olvido_pin_PREGUNTA'), onLink: () => setForgotten(true) };
  return locked ? (
    <PinPage
      title={t('MVL_bloqueado')}
      subtitle={t('MVL_pin_incorrecto_veces_temporalmente_bloqueado_en', {
        num: MAX_ATTEMPTS,
        tiempo: minutesAndSeconds(LOCK_MS),
      })}
      {...footer}
    >
      <Icon name="lock" size={32} color={AppColors.white} style={styles.spaced} />
      <Text role="timer" style={styles.countdown}>
        {minutesAndSeconds(lockMs)}
      </Text>
    </PinPage>
  ) : (
    <PinPage title={t('MSG_introduzca_su_codigo_pin')} {...footer}>
      <PinKeypad error={error} onComplete={check} />
    </PinPage>
  );
}

/**
 * The first press only changes the question, and the second calls `onReset`. Going back unmounts
 * the page, so the next visit asks twice again.
 */
function ResetPin({ onReset, onBack }: { onReset: () => void; onBack: () => void }) {
  const [asking, setAsking] = useState(false);
  return (
    <PinPage
      title={t('MVL_olvido_el_codigo_pin_PREGUNTA')}
      subtitle={asking ? t('MVL_esta_seguro_de_eliminar_el_pin_PREGUNTA') : t('MVL_eliminar_el_pin_cerrara_la_sesion')}
      link={t('MSG_volver')}
      onLink={onBack}
    >
      <Button
        color={AppColors.buttonAccept}
        title={t(asking ? 'MSG_confirmar__MEETING' : 'MSG_eliminar')}
        onPress={asking ? onReset : () => setAsking(true)}
        style={[styles.spaced, styles.reset]}
      />
    </PinPage>
  );
}

const styles = StyleSheet.create({
  spaced: { marginTop: 20 },
  reset: { minWidth: 180 },
  countdown: { marginBottom: 20, fontSize: 44, fontVariant: ['tabular-nums'], color: AppColors.white },
});
