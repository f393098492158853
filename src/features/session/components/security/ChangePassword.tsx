/*
 * Lets a signed-in person change the password. The new one is checked against the rule of the
 * person's entorno first, then the server verifies the current password, and only then is the
 * update sent. Because an update can succeed without its answer arriving, a fingerprint of that
 * new password outlives the screen in a module variable, and a repeated try can recognise that the
 * change was already made.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { tellFailure } from '@/components/ui/overlays/failures';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors } from '@/components/ui/theme';
import { onSessionEnd } from '@/core/sessionScope';
import { useAppSelector } from '@/core/store/hooks';
import { fingerprint } from '@/core/utils/fingerprint';
import { t } from '@/i18n';
import { DONE, type ServerAction } from '@/service/callServer';
import type { Failure } from '@/service/ServiceFailure';
import { checkPassword, updatePassword } from '../../actions/password';
import { checkNewPassword, requirementsText } from '../../password/checkNewPassword';
import { NewPasswordFields } from '../../password/NewPasswordFields';
import { PasswordField } from '../../password/PasswordField';
import { SecurityPage } from './SecurityPage';

const EMPTY = { currentPassword: '', newPassword: '', repeatPassword: '' };

/** Stands for the new password of a try without an answer: it may be the current one by now. */
let unanswered: string | undefined;

// The variable is shared by every mount of the screen, so it must not pass from one person's
// session to the next.
onSessionEnd(() => {
  unanswered = undefined;
});

/**
 * Depends on the wording of the server's message. If that changes, both the clearer error text and
 * the recovery of an unanswered change stop working.
 */
const isWrongPassword = ({ text }: Failure) => text.includes('Login incorrecto');

export function ChangePassword() {
  const entorno = useAppSelector(({ user }) => user.user?.entorno);
  const [values, setValues] = useState(EMPTY);
  const { busy, submit } = useSubmit();
  const rule = { regexp: entorno?.regexp, description: entorno?.formatopassword };
  // Only asks that all three fields hold something; the rule and the repetition are left to
  // checkNewPassword.
  const complete = Object.values(values).every(Boolean);
  const type = (name: keyof typeof EMPTY, text: string) => setValues((before) => ({ ...before, [name]: text }));

  const checkAndUpdate: ServerAction = async (dispatch) => {
    const { currentPassword, newPassword: password } = values;
    const checked = await dispatch(checkPassword(currentPassword));
    if (checked.ok) {
      const updated = await dispatch(updatePassword({ password }));
      // Each update that is sent rewrites the mark: a success or a definite failure clears it, and
      // only a missing answer sets it.
      unanswered = !updated.ok && updated.failure.kind === 'noAnswer' ? fingerprint(password) : undefined;
      return updated;
    }
    const isWrong = isWrongPassword(checked.failure);
    // Say the change from A to B got no answer but was made. On the retry A is wrong, B matches
    // the stored fingerprint and the server accepts B as the current password, so the try counts
    // as done. Without the fingerprint condition, a mistyped current password would pass whenever
    // the new one equalled the real one.
    if (isWrong && unanswered === fingerprint(password) && (await dispatch(checkPassword(password))).ok) return DONE;
    tellFailure(isWrong ? { ...checked.failure, text: t('MSG_contrasena_actual_incorrecta') } : checked.failure);
    return checked;
  };

  async function change() {
    // The local check comes first, so a password that breaks the rule never reaches the server.
    // When anything fails the fields keep their values, which lets an unanswered change be retried
    // as it was.
    if (!complete || !checkNewPassword(values, rule) || !(await submit(checkAndUpdate))?.ok) return;
    setValues(EMPTY);
    void showAlert(t('MSG_contrasena_modificada_correctamente'));
  }

  return (
    <SecurityPage icon="shield-alt" title={t('MSG_mi_contrasena')}>
      <InfoTextBox message={requirementsText(rule)} />
      <PasswordField
        id="currentPassword"
        placeholder={t('MSG_contrasena_actual')}
        value={values.currentPassword}
        onChangeText={type}
      />
      <NewPasswordFields labelsWaitForText values={values} onChange={type} onSubmit={change} />
      <Button
        title={t('MSG_cambiar_contrasena')}
        color={AppColors.buttonAccept}
        disabled={!complete}
        busy={busy}
        onPress={change}
        style={styles.button}
      />
    </SecurityPage>
  );
}

const styles = StyleSheet.create({ button: { margin: 10 } });
