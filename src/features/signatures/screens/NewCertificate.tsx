/*
 * Creates a certificate protected by a password that has to be typed twice. The two texts are
 * checked here before anything is sent, and success closes the screen. A user without a department
 * sees a warning with a way to the profile, and the button stays disabled meanwhile. If the server
 * still refuses with a reason, that reason is shown, or a clearer text when it concerns incomplete
 * profile data.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { Icon } from '@/components/ui/icons/Icon';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors, AppStyles, pageColumn } from '@/components/ui/theme';
import { goBack, push } from '@/core/navigation/navigation';
import { useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import { hasReason } from '@/service/errors/errorTexts';
import { addCertificate } from '../actions';
import { CertificatePasswordField } from '../components/CertificatePasswordField';

/**
 * Counted after trimming: "abc12" with a space behind it has 5 characters and is refused, "abc123"
 * has 6 and passes. The message shown for it names the number itself, so both must change
 * together.
 */
const SHORTEST_PASSWORD = 6;
const PROFILE_INCOMPLETE = t('MVL_asegurese_de_haber_rellenado_los_datos');

export function NewCertificate() {
  // Also true while there is no user or no occupation in the store, and for an empty department.
  // The selector returns a boolean, so other changes of the user do not render this screen again.
  const lacksDepartment = useAppSelector(({ user }) => !user.user?.ocupacion?.departamento);
  const [password, setPassword] = useState('');
  const [repeated, setRepeated] = useState('');
  const { busy, submit } = useSubmit();

  // The comparison comes before the length, so two different short passwords are reported as
  // different. Both sides are trimmed, which makes a stray space at the end of one harmless, and
  // it is the trimmed text that is sent.
  async function create() {
    const trimmed = password.trim();
    if (trimmed !== repeated.trim()) return showAlert('', t('MSG_las_contrasenas_introducidas_deben_coincidir'));
    if (trimmed.length < SHORTEST_PASSWORD)
      return showAlert('', t('MSG_la_contrasena_debe_estar_formada_por_6_caracteres_como_minimo'));
    const outcome = await submit(addCertificate(trimmed), goBack);
    // Ends here after a success, when there is no outcome, and when the failure brings no reason
    // to show.
    if (outcome?.ok !== false || !hasReason(outcome.failure)) return;
    const { text } = outcome.failure;
    // Matches when [unidad] is the first thing in square brackets. "Falta [unidad] y [otro]" is
    // replaced by the text about the profile, while "Falta [otro] y [unidad]" is shown as the
    // server sent it, because nothing before the match may contain a bracket.
    return showAlert(t('MSG_atencion'), /^[^[\]]*\[unidad\]/.test(text) ? PROFILE_INCOMPLETE : text);
  }

  // The button asks for no more than some text in both fields; differing or short passwords are
  // explained by `create` when it is pressed.
  return (
    <View style={AppStyles.container}>
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.form}>
        <View style={styles.titleRow}>
          <Icon name="certificate" solid size={22} color={AppColors.primary} />
          <Text role="heading" style={styles.title}>
            {t('MSG_nuevo_certificado_en_quelva')}
          </Text>
        </View>
        {lacksDepartment && (
          <View role="note" style={styles.warning}>
            <Icon name="triangle-exclamation" size={36} color={AppColors.warning} />
            <Text style={styles.warningText}>
              {`${t('MSG_para_poder_crear_un_certificado_de_quelva_debe_rellenar_en_su_perfil_de_usuario_los_siguientes_campos_DOSPUNTOS')}\n- ${t('MSG_departamento')}`}
            </Text>
            <Button type="outline" title={t('MSG_ver_perfil')} onPress={() => push('profile')} />
          </View>
        )}
        <CertificatePasswordField
          placeholder={t('MSG_contrasena_para_el_certificado')}
          value={password}
          onChange={setPassword}
        />
        <CertificatePasswordField placeholder={t('MSG_repetir_contrasena')} value={repeated} onChange={setRepeated} />
        <Button
          title={t('MSG_crear_certificado')}
          disabled={lacksDepartment || !password || !repeated}
          busy={busy}
          onPress={create}
          style={styles.create}
        />
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  form: { ...pageColumn, paddingVertical: 10, paddingHorizontal: 6 },
  titleRow: { flexDirection: 'row', alignItems: 'center', gap: 10, margin: 10 },
  title: { flex: 1, fontSize: 18, fontWeight: '500', color: AppColors.primary },
  warning: {
    alignItems: 'center',
    gap: 10,
    margin: 10,
    padding: 14,
    borderWidth: 2,
    borderRadius: 10,
    borderColor: AppColors.warning,
  },
  warningText: { fontSize: 15, lineHeight: 21, color: AppColors.textPrimary },
  create: { alignSelf: 'center', marginTop: 16 },
});
