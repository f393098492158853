/*
 * Shows a modal with a text field for the reason a task is closed, and passes the text to the
 * caller's `send`. Confirming calls `resolve` with the text, which `openOverlay` hands to
 * `accept`; closing the header or cancelling calls `dismiss`, so nothing is sent.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { InputForm } from '@/components/ui/form/InputForm';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { type OverlayControls, openOverlay } from '@/components/ui/overlays/openOverlay';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { pageColumn } from '@/components/ui/theme';
import { t } from '@/i18n';
import type { Outcome } from '@/service/callServer';

/** Asks why a task is being closed, and stays open with the text until `send` has succeeded. */
export const askMotive = (send: (motive: string) => Promise<Outcome>) =>
  openOverlay<string>((controls) => <TaskMotiveClose {...controls} />, {
    // Just the `ok` of the outcome decides whether the text is accepted; the failure itself is not
    // passed on from here.
    accept: async (motive) => (await send(motive)).ok,
  });

function TaskMotiveClose({ resolve, dismiss, busy }: OverlayControls<string>) {
  // Confirming needs at least one character that is not a space, but the text is sent as typed: "
  // " keeps the button disabled, while "done " goes out with its last space.
  const [motive, setMotive] = useState('');
  const title = t('MSG_motivo_del_cierre_de_la_tarea__TAREAS');
  const question = t('MSG_motivo_del_cierre_de_la_tarea__desc_TAREAS');
  return (
    <AppModal label={title} onClose={dismiss}>
      <HeaderModal title={title} onCloseModal={dismiss} />
      <ScrollView keyboardShouldPersistTaps="always" contentContainerStyle={styles.form}>
        <InputForm
          id="motive"
          label={question}
          placeholder={question}
          multiline
          autoGrow
          autoFocus
          value={motive}
          onChangeText={(_, text) => setMotive(text)}
        />
      </ScrollView>
      <FooterScreen
        addMarginBottom
        cancelBtnText={t('MVL_cancelar')}
        cancelBtnAction={dismiss}
        confirmBtnText={t('MSG_enviar')}
        confirmBtnAction={() => resolve(motive)}
        confirmBtnDisabled={!motive.trim()}
        confirmBtnBusy={busy}
      />
    </AppModal>
  );
}

const styles = StyleSheet.create({ form: { ...pageColumn, padding: 10, paddingTop: 16 } });
