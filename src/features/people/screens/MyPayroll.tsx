/*
 * Lets the person allow or withdraw the uploading of their payroll. The tick is a local draft
 * until it is saved, and `stage` follows the saving: it drives the failure notice, locks the
 * controls and closes the screen after a success.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CheckBox } from '@/components/ui/controls/CheckBox';
import { FailureNotice } from '@/components/ui/screen/FailureNotice';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { AppColors, AppStyles } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { setSubirNomina, unsetSubirNomina } from '@/features/session/actions/payroll';
import { t } from '@/i18n';
import { PayrollOffer } from '../components/payroll/PayrollOffer';

/** Time for the record to be read again, so that the screen opens with the new value. */
const CLOSE_DELAY_MS = 1000;

export function MyPayroll({ navigation }: ScreenProps<'myPayroll'>) {
  const dispatch = useAppDispatch();
  const isAllowed = useAppSelector(({ user }) => !!user.user?.subirNomina);
  // The stored value serves only as the starting one; a later change in the store does not move
  // the tick.
  const [checked, setChecked] = useState(isAllowed);
  const [stage, setStage] = useState<'asking' | 'saving' | 'saved' | 'failed'>('asking');
  // 'saved' counts as busy too, so nothing can be changed or sent again in the second before the
  // screen closes.
  const isBusy = stage === 'saving' || stage === 'saved';

  useEffect(() => {
    if (stage !== 'saved') return;
    const timer = setTimeout(() => navigation.goBack(), CLOSE_DELAY_MS);
    // Cancels the timer if the person leaves first; otherwise `goBack` would still run and could
    // close another screen.
    return () => clearTimeout(timer);
  }, [stage, navigation]);

  async function save() {
    // With nothing changed no request is sent. Going back to 'asking' also clears the notice of an
    // earlier failure, for instance when the tick was put back after it.
    if (checked === isAllowed) return setStage('asking');
    setStage('saving');
    const { ok } = await dispatch(checked ? setSubirNomina() : unsetSubirNomina());
    // A failure frees the controls and keeps the tick as chosen, so pressing save again repeats
    // the attempt.
    setStage(ok ? 'saved' : 'failed');
  }

  return (
    <View style={AppStyles.container}>
      <FailureNotice text={stage === 'failed' && t('MVL_no_se_han_podido_guardar_los_cambios')} />
      <PayrollOffer question={t('MSG_subida_nomina__PREGUNTA')}>
        <CheckBox
          label={t('MSG_permitir_que_se_suba_mi_nomina_a_quelva')}
          checked={checked}
          disabled={isBusy}
          onChange={setChecked}
          style={styles.choice}
        />
      </PayrollOffer>
      <FooterScreen confirmBtnText={t('MSG_guardar')} confirmBtnAction={save} confirmBtnBusy={isBusy} />
    </View>
  );
}

const styles = StyleSheet.create({
  choice: {
    marginHorizontal: 20,
    paddingHorizontal: 14,
    paddingVertical: 10,
    borderRadius: 12,
    backgroundColor: AppColors.lightGray,
  },
});
