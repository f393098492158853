/*
 * Lays out a password prompt as a modal: a header, an explanation, the caller's fields and a
 * footer to cancel or accept. It holds no state: the caller owns the typed text, decides through
 * `ready` when accepting is possible and does the work in `onAccept`. `CurrentPasswordField` is a
 * row to pass as a child, and `Explanation` gives part of a custom `infoComponent` the look of a
 * plain `infoText`.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { AppColors, pageColumn } from '@/components/ui/theme';
import { t } from '@/i18n';
import { PasswordField } from './PasswordField';

export type PasswordFrameProps = {
  infoText?: string;
  /** Shown in place of `infoText`. */
  infoComponent?: ReactNode;
  /**
   * Serves the modal's own close, the header and the cancel button alike, so it cannot tell which
   * of them was used.
   */
  onCloseModal: () => void;
};

/**
 * `ready` false disables the accept button and `busy` marks it as working; the cancel button gets
 * neither.
 */
type Props = PasswordFrameProps & { ready: boolean; busy?: boolean; onAccept: () => void; children: ReactNode };

/** The modal around the fields of any password that is asked for. */
export function PasswordFrame(props: Props) {
  const { infoText, infoComponent, onCloseModal } = props;
  const title = t('MSG_confirmar_con_contrasena');
  return (
    <AppModal label={title} onClose={onCloseModal}>
      <HeaderModal title={title} onCloseModal={onCloseModal} />
      <ScrollView keyboardShouldPersistTaps="always" contentContainerStyle={styles.content}>
        <View style={styles.info}>{infoComponent ?? (infoText ? <Explanation text={infoText} /> : null)}</View>
        {props.children}
      </ScrollView>
      <FooterScreen
        addMarginBottom
        cancelBtnText={t('MVL_cancelar')}
        cancelBtnAction={onCloseModal}
        confirmBtnText={t('MSG_aceptar')}
        confirmBtnAction={props.onAccept}
        confirmBtnDisabled={!props.ready}
        confirmBtnBusy={props.busy}
      />
    </AppModal>
  );
}

/**
 * Passing a label overrides the one `PasswordField` derives from the value, and turns its
 * `iconOnField` off.
 */
export function CurrentPasswordField(props: { value: string; onChange: (text: string) => void; onSubmit: () => void }) {
  return (
    <PasswordField
      id="password"
      label={t('MSG_su_contrasena_actual')}
      placeholder={t('MSG_contrasena_actual')}
      value={props.value}
      onChangeText={(_, text) => props.onChange(text)}
      onSubmitEditing={props.onSubmit}
      autoFocus
    />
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
