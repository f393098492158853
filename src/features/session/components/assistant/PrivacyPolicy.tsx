/*
 * Shows the privacy policy that the server gives and lets the person accept it or leave for the
 * login screen. The text is loaded first, and the screen then shows either the policy with its
 * acceptance box or an error with a retry. Accepting marks the policy as accepted in the user
 * slice and has the person's record read again. This component gets no callback and does no
 * navigation of its own after that.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { CheckBox } from '@/components/ui/controls/CheckBox';
import { Loading } from '@/components/ui/Loading';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { t } from '@/i18n';
import { leaveForLogin } from '../../actions/signOut';
import { acceptPrivacyPolicy, getTextPrivacyPolicy } from '../../actions/welcome';
import { PolicyHtml } from '../PolicyHtml';

/** The acceptance shows in the person's record, which moves the assistant on. */
export function PrivacyPolicy() {
  const { data: policy, loading, retry } = useLoad(getTextPrivacyPolicy);
  // The tick lives only in this component and is not sent: it merely enables the accept button. A
  // remount starts unticked again.
  const [isTicked, setTicked] = useState(false);
  const { busy, submit } = useSubmit();

  if (loading) return <Loading />;

  // Both the error view and the policy view use this button, so a policy that cannot be loaded
  // does not trap the person here.
  const leave = (
    <Button
      type="outline"
      color={AppColors.error}
      title={t('MSG_salir')}
      onPress={leaveForLogin}
      style={styles.button}
    />
  );

  // Without a policy there is nothing to accept, so this view offers only a retry and the way out.
  if (!policy) {
    return (
      <View style={AppStyles.container}>
        <EmptyState
          icon="shield-alt"
          title={t('MVL_no_se_ha_podido_cargar_la_politica_de_privacidad')}
          action={{ label: t('MVL_volver_a_intentar'), onPress: retry }}
        />
        <FooterScreen>
          <View style={[styles.footer, styles.buttons]}>{leave}</View>
        </FooterScreen>
      </View>
    );
  }

  // An empty title falls back to the general one, as a missing title does. The same goes for the
  // label of the acceptance box, while a missing text gives an empty page below the title.
  const title = policy.titulo || t('MSG_politica_de_privacidad');
  return (
    <View style={AppStyles.container}>
      <View style={styles.page}>
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        <PolicyHtml title={title} html={policy.texto ?? ''} />
      </View>
      <FooterScreen>
        <View style={styles.footer}>
          <CheckBox label={policy.check || t('MSG_aceptar')} checked={isTicked} onChange={setTicked} />
          <View style={styles.buttons}>
            {leave}
            <Button
              color={AppColors.success}
              title={t('MSG_aceptar')}
              disabled={!isTicked}
              busy={busy}
              onPress={() => submit(acceptPrivacyPolicy())}
              style={styles.button}
            />
          </View>
        </View>
      </FooterScreen>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignSelf: 'center', width: '100%', maxWidth: 720 },
  title: {
    padding: 16,
    paddingBottom: 8,
    fontSize: 24,
    fontWeight: 'bold',
    textAlign: 'center',
    color: AppColors.secondary,
  },
  footer: { flex: 1, gap: 4, maxWidth: 680, paddingVertical: 6 },
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
});
