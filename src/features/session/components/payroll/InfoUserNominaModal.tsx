/*
 * Asks whether the payroll may be uploaded and offers three answers: never ask again, not now, and
 * give permission. The refusals report to onAnswered at once, and "not now" stores nothing, so
 * here it differs from "never" only by the missing dispatch. Permission goes through submit, which
 * receives onAnswered and supplies the busy state shown on that button.
 */
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { useAppDispatch } from '@/core/store/hooks';
import { t } from '@/i18n';
import { setNoVolverAPreguntarSubirNomina, setSubirNomina } from '../../actions/payroll';
import { PayrollOffer } from './PayrollOffer';

/**
 * A translation key, not the text shown; it has to match the key in the translations letter for
 * letter.
 */
const QUESTION =
  'MSG_su_entorno_tiene_la_posibilidad_de_subirle_la_nomina_a_quelva_este_dato_sera_privado_y_usted_sera_el_unico_capaz_de_ver_esta_informacion_desea_permitir_que_se_le_suba_la_nomina_a_quelva_PREGUNTA';

export function InfoUserNominaModal({ onAnswered }: { onAnswered: () => void }) {
  const dispatch = useAppDispatch();
  const { busy, submit } = useSubmit();

  // The request is not awaited: onAnswered runs straight away, so the person never waits for the
  // server, and this code doesn't look at the outcome.
  function neverAskAgain() {
    void dispatch(setNoVolverAPreguntarSubirNomina());
    onAnswered();
  }

  return (
    <View style={AppStyles.container}>
      <PayrollOffer question={t(QUESTION)} />
      <FooterScreen>
        <View style={styles.answers}>
          <Button
            type="outline"
            color={AppColors.error}
            title={t('MSG_no_volver_a_preguntar')}
            onPress={neverAskAgain}
            style={styles.answer}
          />
          <Button
            type="outline"
            color={AppColors.buttonCancel}
            title={t('MSG_ahora_no')}
            onPress={onAnswered}
            style={styles.answer}
          />
          <Button
            color={AppColors.buttonAccept}
            title={t('MSG_dar_permiso')}
            busy={busy}
            onPress={() => submit(setSubirNomina(), onAnswered)}
            style={styles.answer}
          />
        </View>
      </FooterScreen>
    </View>
  );
}

/**
 * Answers on one line share its spare width through flexGrow, and one that wraps alone fills its
 * whole line. The row stops growing at 640.
 */
const styles = StyleSheet.create({
  // Three answers are too wide for one line of a phone: the last one then takes a line of its own.
  answers: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', gap: 10, maxWidth: 640, paddingVertical: 8 },
  answer: { flexGrow: 1 },
});
