/*
 * Shows the details of a certificate once its password has been accepted. Until then the page
 * holds a password field; a successful read fills `details`, and the same place shows them as
 * labelled blocks. The details have no fixed shape, so they are walked by name and nested objects
 * are drawn recursively.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors, AppStyles, pageColumn } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { type TextKey, t } from '@/i18n';
import { hasReason } from '@/service/errors/errorTexts';
import { getCertificateData } from '../actions';
import { CertificatePasswordField } from '../components/CertificatePasswordField';

/**
 * Names found here get a translated label; any other name is shown as it came. This map does not
 * decide what is shown.
 */
const LABELS = new Map<string, TextKey>([
  ['version', 'MSG_version'],
  ['serialNumber', 'MSG_numero_de_serie'],
  ['emisor', 'MSG_emisor'],
  ['sujeto', 'MSG_sujeto'],
]);

export function InfoCertificate({ route }: ScreenProps<'infoCertificate'>) {
  const { idCertificado, nombre, fecha } = route.params.certificate;
  const [password, setPassword] = useState('');
  // Undefined means that the password is still to be asked for. Nothing sets it back, so the field
  // does not return while this screen stays mounted.
  const [details, setDetails] = useState<Record<string, unknown>>();
  const { busy, submit } = useSubmit();

  // Runs from the button and from the field's own submit. The button is disabled for an empty
  // password, but three spaces would enable it, so the trimmed text is checked here as well.
  async function read() {
    if (!password.trim()) return showAlert('', t('MSG_contrasena_del_certificado_FIRMA_DIGITAL'));
    const outcome = await submit(getCertificateData({ idCertificado, password: password.trim() }), setDetails);
    // `outcome` can be undefined, and comparing with `false` leaves that case out along with
    // success. Failures without a reason of their own get no alert from here.
    if (outcome?.ok === false && hasReason(outcome.failure)) return showAlert('', outcome.failure.text);
  }

  // Entries keep the order in which `Object.entries` gives them. `publicKeyPem` is the one name
  // left out.
  return (
    <ScrollView style={AppStyles.container} keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
      <View style={styles.block}>
        <Text role="heading" style={styles.title}>
          {nombre}
        </Text>
        <Text style={styles.date}>{`${t('MSG_subido')}: ${fecha ?? ''}`}</Text>
      </View>
      {details ? (
        Object.entries(details)
          .filter(([name]) => name !== 'publicKeyPem')
          .map(([name, value]) => {
            const label = LABELS.get(name);
            return (
              <View key={name} style={styles.block}>
                <Text style={[styles.text, styles.label]}>{label ? t(label) : name}</Text>
                <Value value={value} />
              </View>
            );
          })
      ) : (
        <>
          <CertificatePasswordField
            label={t('MSG_introduzca_la_contrasena_del_certificado')}
            placeholder={t('MSG_contrasena')}
            value={password}
            onChange={setPassword}
            onSubmit={read}
          />
          <Button title={t('MSG_aceptar')} disabled={!password} busy={busy} onPress={read} style={styles.accept} />
        </>
      )}
    </ScrollView>
  );
}

/**
 * Draws a plain value as text and calls itself for the members of an object. Null and undefined
 * become an empty text, while 0 and false are written out. The `!value` check is needed because
 * `typeof null` is 'object', and `Object.entries(null)` would throw.
 */
function Value({ value }: { value: unknown }) {
  if (typeof value !== 'object' || !value) {
    return (
      <Text selectable style={styles.text}>
        {String(value ?? '')}
      </Text>
    );
  }
  // Arrays come through here too, with their indexes as names: ['a', 'b'] gives "0: a" and "1: b".
  // An empty object or array draws nothing.
  return Object.entries(value).map(([name, member]) => (
    <View key={name} style={styles.member}>
      <Text style={[styles.text, styles.memberName]}>{name}:</Text>
      <Value value={member} />
    </View>
  ));
}

/**
 * `member` is indented by 14 inside its parent, so the margins add up with depth: 14 for the first
 * level, 28 for the second.
 */
const styles = StyleSheet.create({
  page: { ...pageColumn, paddingVertical: 10, paddingHorizontal: 6 },
  block: { gap: 2, margin: 10 },
  title: { fontSize: 21, fontWeight: '500', color: AppColors.primary },
  date: { fontSize: 14, color: AppColors.textSecondary },
  text: { fontSize: 15, color: AppColors.textPrimary },
  label: { fontWeight: 'bold' },
  member: { marginTop: 4, marginLeft: 14 },
  memberName: { textDecorationLine: 'underline', color: AppColors.textSecondary },
  accept: { alignSelf: 'center', marginTop: 16 },
});
