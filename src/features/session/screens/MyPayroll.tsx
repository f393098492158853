/*
 * Lets the person allow or forbid the upload of their payroll. The checkbox edits a local copy of
 * the stored `subirNomina`; saving submits whichever of the two actions matches it, with the step
 * back as the follow-up.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CheckBox } from '@/components/ui/controls/CheckBox';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors, AppStyles } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { setSubirNomina, unsetSubirNomina } from '../actions/payroll';
import { PayrollOffer } from '../components/payroll/PayrollOffer';

export function MyPayroll({ navigation }: ScreenProps<'myPayroll'>) {
  // A missing user or an unset flag counts as not allowed.
  const isAllowed = useAppSelector(({ user }) => !!user.user?.subirNomina);
  // The stored flag is only the starting value: a later change in the store moves `isAllowed`, not
  // the checkbox.
  const [checked, setChecked] = useState(isAllowed);
  const { busy, submit } = useSubmit();

  function save() {
    // A choice equal to the stored one sends nothing and stays on the screen, as after ticking and
    // unticking.
    if (checked !== isAllowed) void submit(checked ? setSubirNomina() : unsetSubirNomina(), () => navigation.goBack());
  }

  return (
    <View style={AppStyles.container}>
      <PayrollOffer question={t('MSG_subida_nomina__PREGUNTA')}>
        <CheckBox
          label={t('MSG_permitir_que_se_suba_mi_nomina_a_quelva')}
          checked={checked}
          disabled={busy}
          onChange={setChecked}
          style={styles.choice}
        />
      </PayrollOffer>
      <FooterScreen confirmBtnText={t('MSG_guardar')} confirmBtnAction={save} confirmBtnBusy={busy} />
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
