/*
 * Draws the sign-in screen around one form whose state comes from `useLoginForm`: the credentials
 * step shows until `needsToken` is set, then the token step takes its place. A landing request
 * signs in through the same form's `signInWith`, and a veil covers the screen while it waits.
 */
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { Loading } from '@/components/ui/Loading';
import { AppStyles } from '@/components/ui/theme';
import { useAppDispatch } from '@/core/store/hooks';
import { t } from '@/i18n';
import { finishPendingSignOut } from '../actions/signOut';
import { CredentialsStep } from '../components/login/CredentialsStep';
import { LoginFrame } from '../components/login/LoginFrame';
import { TokenStep } from '../components/login/TokenStep';
import { useLandingRequest } from '../components/login/useLandingRequest';
import { useLoginForm } from '../components/login/useLoginForm';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    login: { noAnimation?: boolean } | undefined;
  }
}

export function Login() {
  const dispatch = useAppDispatch();
  // First of all effects: a landing request waits for the sign-out that begins here.
  useEffect(() => void dispatch(finishPendingSignOut()), [dispatch]);
  // One form object serves both steps, so what it holds outlives the switch between them.
  const form = useLoginForm();
  // Must stay below the effect above: React runs the effects of a component in the order of their
  // calls.
  const landingWaits = useLandingRequest(form.signInWith);

  return (
    <>
      <LoginFrame
        testID="login"
        title={t(form.needsToken ? 'MSG_doble_factor_de_autentificacion' : 'MVL_le_damos_la_bienvenida')}
        hint={t(form.needsToken ? 'MVL_escriba_o_escanee_el_token' : 'MVL_acceda_con_su_email_y_contrasena')}
      >
        {form.needsToken ? <TokenStep form={form} /> : <CredentialsStep form={form} />}
      </LoginFrame>
      {landingWaits && <Loading styleWrapper={[AppStyles.loadingWrapper, styles.veil]} />}
    </>
  );
}

const styles = StyleSheet.create({ veil: { backgroundColor: 'rgba(255, 255, 255, 0.8)' } });
