/*
 * Form that links another account to the current one by its email and password. Both fields write
 * into one account object through type, and both the footer button and the keyboard's submit key
 * on the password run associate. That checks the input, sends it through submit, and on success
 * leaves the screen once the alert is closed.
 */
import { useRef, useState } from 'react';
import { StyleSheet, Text, type TextInput, View } from 'react-native';
import { FormScroll } from '@/components/ui/form/FormScroll';
import { InputForm } from '@/components/ui/form/InputForm';
import { Icon } from '@/components/ui/icons/Icon';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors, AppStyles, pageColumn } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { isEmail } from '@/core/utils/addresses';
import { PasswordField } from '@/features/session/password/PasswordField';
import { t } from '@/i18n';
import { canShowError } from '@/service/errors/errorTexts';
import { associateAccount } from '../accounts/linkedAccounts';

export function AssociateAccount({ navigation }: ScreenProps<'associateAccount'>) {
  // Lets the submit key of the email field move the focus on to the password.
  const password = useRef<TextInput>(null);
  const [account, setAccount] = useState({ email: '', password: '' });
  const [badEmail, setBadEmail] = useState(false);
  const { busy, submit } = useSubmit();
  // Text made of spaces alone counts as empty. The trimming serves this check; account itself
  // keeps what was typed.
  const complete = !!account.email.trim() && !!account.password.trim();

  // The ids of the two fields, "email" and "password", match the keys of account, so one handler
  // serves both. Typing in either field also takes away the email error, which comes back only at
  // the next attempt.
  function type(name: keyof typeof account, text: string) {
    setAccount((before) => ({ ...before, [name]: text }));
    setBadEmail(false);
  }

  async function associate() {
    // The disabled button does not cover this case: the submit key of the password field also
    // calls associate.
    if (!complete) return;
    if (!isEmail(account.email)) return setBadEmail(true);
    // outcome can be undefined, and then neither branch runs. A failure is shown only if
    // canShowError accepts its text.
    const outcome = await submit(associateAccount(account));
    if (outcome?.ok) {
      await showAlert(t('MVL_cuenta_asociada_correctamente'), '', undefined, { cancelable: false });
      // The person may have left while the alert was open, and going back then would close a
      // different screen.
      if (navigation.isFocused()) navigation.goBack();
    } else if (outcome && canShowError(outcome.failure.text)) void showAlert('', outcome.failure.text);
  }

  // With submitBehavior "submit" the email field does not blur by itself, so the focus can pass to
  // the password with the keyboard up. keyboardShouldPersistTaps lets a tap inside the form act at
  // once instead of first closing the keyboard.
  return (
    <>
      <FormScroll keyboardShouldPersistTaps="always" contentContainerStyle={styles.column}>
        <Text role="heading" style={[AppStyles.h2, styles.title]}>
          {t('MSG_asociar_otra_cuenta_de_quelva')}
        </Text>
        <View style={styles.icons}>
          <Icon name="user" light size={56} color={AppColors.primary} />
          <Icon name="exchange" size={30} color={AppColors.success} />
          <Icon name="user-plus" light size={56} color={AppColors.primary} />
        </View>
        <Text style={styles.notice}>
          {t('MVL_vinculando_la_cuenta_aceptas_el_acceso_rapido_sin_contrasena_desde_una_cuenta_a_la_otra')}
        </Text>
        <InputForm
          id="email"
          label={account.email && t('MSG_email')}
          placeholder={t('MSG_email')}
          icon={{ name: 'user', color: AppColors.link }}
          iconOnField
          inputMode="email"
          autoCapitalize="none"
          autoCorrect={false}
          value={account.email}
          errorMessage={badEmail && t('MSG_introduce_un_email_valido')}
          onChangeText={type}
          returnKeyType="next"
          submitBehavior="submit"
          onSubmitEditing={() => password.current?.focus()}
        />
        <PasswordField
          ref={password}
          id="password"
          placeholder={t('MSG_contrasena')}
          value={account.password}
          onChangeText={type}
          onSubmitEditing={associate}
        />
      </FormScroll>
      <FooterScreen
        confirmBtnText={t('MSG_aceptar')}
        confirmBtnAction={associate}
        confirmBtnDisabled={!complete}
        confirmBtnBusy={busy}
      />
    </>
  );
}

/**
 * The specific sides override the general value: the column has 28 above and 10 on the other
 * sides, and the notice has no margin above.
 */
const styles = StyleSheet.create({
  column: { ...pageColumn, padding: 10, paddingTop: 28 },
  title: { textAlign: 'center', color: AppColors.secondary },
  icons: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 22, marginVertical: 20 },
  notice: {
    margin: 14,
    marginTop: 0,
    fontSize: 15,
    lineHeight: 21,
    textAlign: 'center',
    color: AppColors.closeIconColor,
  },
});
