import { type ReactNode, useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { tellFailure } from '@/components/ui/overlays/failures';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { t } from '@/i18n';
import { checkPassword } from '../actions/password';
import { PasswordField } from './PasswordField';

type Props = {
  headerText?: string;
  infoText?: string;
  /** Shown in place of `infoText`. */
  infoComponent?: ReactNode;
  /** The server has accepted the password. Never called once the modal is hidden. */
  handleLoginSuccess: () => void;
  onCloseModal: () => void;
};

/** Asks for the current password before something sensitive. The caller hides it, from both of its callbacks. */
export function PasswordConfirmationModal({ show, ...props }: Props & { show: boolean }) {
  return show ? <Confirmation {...props} /> : null;
}

function Confirmation(props: Props) {
  const { headerText = t('MSG_confirmar_con_contrasena'), infoText, infoComponent, onCloseModal } = props;
  const [password, setPassword] = useState('');
  const { busy, submit } = useSubmit();
  const whileShown = useRef<Props>(undefined);

  useEffect(() => {
    whileShown.current = props;
    return () => {
      whileShown.current = undefined;
    };
  });

  async function check() {
    if (!password) return;
    const outcome = await submit(checkPassword(password));
    if (outcome?.ok) whileShown.current?.handleLoginSuccess();
    else if (outcome && whileShown.current) tellFailure(outcome.failure);
  }

  return (
    <AppModal label={headerText} onClose={onCloseModal}>
      <HeaderModal title={headerText} onCloseModal={onCloseModal} />
      <ScrollView keyboardShouldPersistTaps="always" contentContainerStyle={styles.content}>
        <View style={styles.info}>{infoComponent ?? (infoText ? <Explanation text={infoText} /> : null)}</View>
        <PasswordField
          id="password"
          label={t('MSG_su_contrasena_actual')}
          placeholder={t('MSG_contrasena_actual')}
          value={password}
          onChangeText={(_, text) => setPassword(text)}
          onSubmitEditing={check}
          autoFocus
        />
      </ScrollView>
      <FooterScreen
        addMarginBottom
        cancelBtnText={t('MVL_cancelar')}
        cancelBtnAction={onCloseModal}
        confirmBtnText={t('MSG_aceptar')}
        confirmBtnAction={check}
        confirmBtnDisabled={!password}
        confirmBtnBusy={busy}
      />
    </AppModal>
  );
}

/** For an `infoComponent` that begins as an `infoText` would. */
export function Explanation({ text }: { text: string }) {
  return <Text style={styles.explanation}>{text}</Text>;
}

const styles = StyleSheet.create({
  content: { ...pageColumn, padding: 10 },
  info: { gap: 6, padding: 10, paddingBottom: 28 },
  explanation: { fontSize: 16, lineHeight: 23, fontWeight: 'bold', color: AppColors.textPrimary },
});
