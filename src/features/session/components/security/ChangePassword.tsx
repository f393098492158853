import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { tellFailure, tellUntoldFailure } from '@/components/ui/overlays/failures';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { AppColors } from '@/components/ui/theme';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { t } from '@/i18n';
import type { Failure } from '@/service/ServiceFailure';
import { checkPassword, updatePassword } from '../../actions/password';
import { checkNewPassword, requirementsText } from '../../password/checkNewPassword';
import { NewPasswordFields } from '../../password/NewPasswordFields';
import { PasswordField } from '../../password/PasswordField';
import { SecurityPage } from './SecurityPage';

const EMPTY = { currentPassword: '', newPassword: '', repeatPassword: '' };

function tellFailedCheck(failure: Failure) {
  const wrong = failure.text.includes('Login incorrecto');
  tellFailure(wrong ? { ...failure, text: t('MSG_contrasena_actual_incorrecta') } : failure);
}

export function ChangePassword() {
  const dispatch = useAppDispatch();
  const entorno = useAppSelector(({ user }) => user.user?.entorno);
  const [values, setValues] = useState(EMPTY);
  const [busy, setBusy] = useState(false);
  const rule = { regexp: entorno?.regexp, description: entorno?.formatopassword };
  const complete = Object.values(values).every(Boolean);
  const type = (name: keyof typeof EMPTY, text: string) => setValues((before) => ({ ...before, [name]: text }));

  async function change() {
    const checked = await dispatch(checkPassword(values.currentPassword));
    if (!checked.ok) return tellFailedCheck(checked.failure);
    const updated = await dispatch(updatePassword({ password: values.newPassword }));
    if (!updated.ok) return tellUntoldFailure(updated.failure);
    setValues(EMPTY);
    void showAlert(t('MSG_contrasena_modificada_correctamente'));
  }

  async function submit() {
    if (busy || !complete || !checkNewPassword(values, rule)) return;
    setBusy(true);
    await change();
    setBusy(false);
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
      <NewPasswordFields labelsWaitForText values={values} onChange={type} onSubmit={submit} />
      <Button
        title={t('MSG_cambiar_contrasena')}
        color={AppColors.buttonAccept}
        disabled={!complete}
        busy={busy}
        onPress={submit}
        style={styles.button}
      />
    </SecurityPage>
  );
}

const styles = StyleSheet.create({ button: { margin: 10 } });
