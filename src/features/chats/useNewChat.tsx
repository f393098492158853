/*
 * Holds the logic that the screens for new chats have in common: loading the people to choose
 * from, asking for a motive where the user needs validation, and creating the chat. The screen
 * draws `motiveField` and passes its finished fields to `footer`, which adds the motive and sends
 * them. After the creation the new conversation takes the place of the form, or, if it couldn't be
 * fetched, the form closes with an alert.
 */
import { useState } from 'react';
import { InputForm } from '@/components/ui/form/InputForm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { FailureNotice } from '@/components/ui/screen/FailureNotice';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { goBack, replace } from '@/core/navigation/navigation';
import { useAppSelector, useMe } from '@/core/store/hooks';
import { newChatNeedValidation } from '@/core/utils/UserUtils';
import { getUsersInNetGroupToMessage } from '@/features/people/actions/users';
import { t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import { addChat, getChat, type NewChat } from './actions/chats';
import type { ChatRecord } from './records';

/** The chat exists once the first call has succeeded, whatever becomes of the second. */
const createAndFetch =
  (fields: NewChat): ServerAction<ChatRecord | undefined> =>
  async (dispatch) => {
    const added = await dispatch(addChat(fields));
    if (!added.ok) return added;
    const fetched = await dispatch(getChat({ idChat: added.data }));
    // A failed fetch still counts as success, only without data. Reported as a failure, it would
    // invite the user to create the same chat again.
    return { ok: true, data: fetched.ok ? fetched.data : undefined };
  };

/** What the screens for a new private and a new group chat share. */
export function useNewChat() {
  const me = useMe();
  const persons = useAppSelector(({ users }) => users.usersToMessage);
  // People who are already in the store aren't loaded again.
  const load = useLoad(persons ? undefined : getUsersInNetGroupToMessage);
  const { busy, submit } = useSubmit();
  const [motive, setMotive] = useState('');
  const needsMotive = newChatNeedValidation(me);
  // Trimmed here once, so that a motive of nothing but spaces keeps the button disabled.
  const motivacion = motive.trim();

  const create = (fields: NewChat) =>
    submit(createAndFetch({ ...fields, motivacion }), (chat) => {
      // Replaces the form, so going back from the conversation doesn't lead to it again.
      if (chat) return replace('conversation', { chat, idChat: chat.idChat });
      goBack();
      void showAlert(
        t('MSG_atencion'),
        t(needsMotive ? 'MVL_chat_pendiente_de_validacion' : 'MVL_chat_creado_sin_abrir'),
      );
    });

  // `footer` is a function because only the screen knows when its form is complete: without
  // `fields` the button stays disabled. If the people couldn't be loaded, a button to try again
  // stands in its place.
  return {
    me,
    persons,
    load,
    motiveField: needsMotive && (
      <InputForm
        id="motive"
        label={t('MSG_motivo_para_la_creacion_del_chat')}
        placeholder={t('MSG_motivo')}
        value={motive}
        onChangeText={(_, text) => setMotive(text)}
      />
    ),
    /** `fields` are the chat to create, once the form is complete. */
    footer: (fields?: NewChat) =>
      load.failure ? (
        <>
          <FailureNotice text={t('MSG_se_ha_producido_un_error')} />
          <FooterScreen confirmBtnText={t('MVL_volver_a_intentar')} confirmBtnAction={load.retry} />
        </>
      ) : (
        <FooterScreen
          confirmBtnText={t('MSG_crear_chat__CHAT')}
          confirmBtnDisabled={!fields || (needsMotive && !motivacion)}
          confirmBtnBusy={busy}
          confirmBtnAction={() => fields && create(fields)}
        />
      ),
  };
}
