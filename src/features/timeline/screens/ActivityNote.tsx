/*
 * Lets a person write, change or delete the note that arrives in the route params for an activity
 * or one of its comments. The text shown comes from what has been typed, or else from the saved
 * note, and the same distinction tells the leave guard whether there is something to lose. Saving
 * and deleting both go through `submit` with `close` as the follow-up, so the screen goes back by
 * one path. Cancelling and leaving share one question, whose answer may start a save.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { RemoveButton } from '@/components/ui/controls/IconButton';
import { InputForm } from '@/components/ui/form/InputForm';
import { useHeader } from '@/components/ui/headers/useHeader';
import { confirm } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { FormPage } from '@/components/ui/screen/FormPage';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import { formatDate } from '@/core/utils/dates';
import { isInvalidTokenError } from '@/core/utils/isInvalidTokenError';
import { addActivityNote, deleteActivityNote } from '@/features/activities/actions/writes';
import { t } from '@/i18n';

/** The person's own note on an activity or a comment, which nobody else sees. */
export function ActivityNote({ navigation, route: { params } }: ScreenProps<'activityNote'>) {
  const { activity, comment, hasMyNote: note } = params;
  const id = { idActividad: activity.idActividad, idComentario: comment?.idComentario };
  // Stays undefined until the first edit, and becomes '' once the text is erased. Because `??`
  // passes over undefined but not '', a saved "Call back" shows while nothing is typed, and an
  // erased field stays empty instead of filling up again.
  const [typed, setTyped] = useState<string>();
  const texto = typed ?? note?.texto ?? '';
  const { busy, submit } = useSubmit();
  useHeader({ title: comment ? t('MSG_nota_de_comentario') : undefined });

  /** True when the person leaves without saving. A save closes the screen by itself. */
  async function mayLeave(leaveText: string, signal?: AbortSignal) {
    const buttons = [{ text: leaveText, style: 'destructive' as const }, { text: t('MSG_guardar') }];
    const question = t('MSG_desea_guardar_los_cambios_PREGUNTA');
    // The answer is the index of the button: 0 leaves, 1 saves. Saving still returns false, so the
    // caller does not leave as well; if the save fails, the person stays here with the text.
    const pressed = await showAlert(t('MSG_atencion'), question, buttons, { cancelable: false, signal });
    if (pressed === 1) await save();
    return pressed === 0;
  }
  const allowLeaving = useLeaveGuard(typed !== undefined, (signal) => mayLeave(t('MSG_descartar'), signal));

  function close() {
    // Must come before `goBack`, or the guard would ask about the very edit that was just saved,
    // deleted or given up.
    allowLeaving();
    navigation.goBack();
  }

  // The confirm button is disabled while the text is empty, so the empty case below is reached
  // through the leave question. There, `remove` still asks for its own confirmation.
  async function save() {
    // No note is kept without a text, so saving an emptied one removes it.
    if (!texto) return note ? remove() : close();
    const outcome = await submit(addActivityNote({ ...id, texto }), close);
    // A cancelled save and an invalid token show no alert from here; other failures do, and the
    // typed text remains in the field.
    if (outcome?.ok === false && outcome.failure.kind !== 'cancelled' && !isInvalidTokenError(outcome.failure))
      await showAlert(t('MSG_atencion'), t('MVL_error_al_crear_la_nota'));
  }

  async function remove() {
    const options = { cancelText: t('MSG_cancelar'), destructive: true, cancelable: false };
    if (await confirm(t('MSG_atencion'), t('MSG_eliminar_nota'), options)) await submit(deleteActivityNote(id), close);
  }

  async function cancel() {
    // An untouched note closes without a question.
    if (typed === undefined || (await mayLeave(t('MVL_cancelar')))) close();
  }

  const trash = note && <RemoveButton label={t('MSG_eliminar_nota')} onPress={remove} />;
  const footer = (
    <FooterScreen
      leftComponent={trash}
      cancelBtnText={t('MSG_cancelar')}
      cancelBtnAction={cancel}
      confirmBtnText={t('MSG_aceptar')}
      confirmBtnAction={save}
      confirmBtnDisabled={!texto}
    />
  );
  return (
    <>
      <FormPage footer={footer}>
        <InputForm
          id="note"
          multiline
          autoGrow
          label={t('MSG_nota_interna')}
          placeholder={t('MSG_nota_interna')}
          value={texto}
          onChangeText={(_, text) => setTyped(text)}
        />
        {!!note?.fecha && <Text style={styles.date}>{formatDate(note.fecha, 'DD/MM/YYYY HH:mm:ss')}</Text>}
      </FormPage>
      {busy && <BusyCover />}
    </>
  );
}

const styles = StyleSheet.create({
  date: { padding: 16, fontSize: 13, textAlign: 'right', color: AppColors.textSecondary },
});
