import { getCredentials, getUserData } from '@/core/LocalStore';
import type { Thunk } from '@/core/store/store';
import { withLine } from '@/features/notifications/localNotification';
import { getRemoteNotificationUrlAvatar } from '@/features/notifications/noticePictures';
import { t } from '@/i18n';
import { notices, type ShownNotice } from '@/platform/notices';
import { sendText } from './actions/outbox';

/**
 * Sends what was typed into a chat's notice. The notice shows the reply once the server has it; until then it says
 * that the reply waits, as it does in the outbox. It may run in a process without any screen.
 */
export const replyFromNotice =
  (notice: ShownNotice, text: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    if (!(await getCredentials())?.idPersona) return notices.cancel(notice.id);
    // The system spins until the notice is shown again.
    if (!text.trim()) return notices.show(notice);
    const outcome = await dispatch(sendText({ idChat: String(notice.data.idChat), text }));
    if (!outcome.ok) {
      if (outcome.failure.kind === 'cancelled') return;
      return notices.show({ ...notice, subtitle: t('MVL_respuesta_pendiente_de_envio') });
    }
    const avatar = await getRemoteNotificationUrlAvatar(getUserData());
    const line = { text, timestamp: Date.now(), person: { name: t('MSG_tuyo'), icon: avatar } };
    const subtitle = notice.group?.role ? String(notice.data.groupName ?? '') : undefined;
    await notices.show({ ...notice, subtitle, body: text, avatar, conversation: withLine(notice, line) });
  };
