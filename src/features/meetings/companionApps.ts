/*
 * Opens the two companion apps through addresses of their own scheme, with JSON in the `data`
 * parameter. Both thunks read the user from the store at the moment of dispatch and leave the
 * opening to `maybeOpenURL`, with the app's settings and a translated alert. The room app gets
 * only ids, whereas the meeting app gets the session as well.
 */
import { maybeOpenURL } from '@/components/ui/outside/openApps';
import { AppConfig } from '@/core/AppConfig';
import type { Thunk } from '@/core/store/store';
import { utf8ToBase64 } from '@/core/utils/base64';
import type { Id } from '@/core/utils/sameId';
import { bestUserName } from '@/core/utils/UserUtils';
import { i18n, t } from '@/i18n';
import type { AudioRoomRecord } from './records';

export const goToQuelvaAudioRooms =
  ({ audioRoom }: { audioRoom: AudioRoomRecord }): Thunk<Promise<unknown>> =>
  (_, getState) => {
    const ids = { audioRoom: { idRoom: audioRoom.idRoom }, user: { idPersona: getState().user.user?.idPersona } };
    return maybeOpenURL({
      url: `quelvaaudiorooms://app?data=${utf8ToBase64(JSON.stringify(ids))}`,
      config: { appName: 'quelva-audiorooms', appStoreLocale: i18n.locale, ...AppConfig.audioRoomsApp },
      alertMessage: { title: t('MSG_atencion'), body: t('MSG_quelvaaudiorooms_no_esta_instalada_en_el_dispositivo') },
    });
  };

export const goToQuelvaMeeting =
  ({ chat }: { chat: { idChat: Id; urlVC?: string } }): Thunk<Promise<unknown>> =>
  (_, getState) => {
    const { user, token, SESSION_ID } = getState().user;
    // `activity` is split off because it belongs in `onlyIn` as the class name; the rest goes into
    // `config`.
    const { activity, ...storeIds } = AppConfig.meetingApp;
    // An empty or missing `urlVC` falls back to the configured base; the chat's id ends the path
    // either way.
    const call = {
      url: `${chat.urlVC || AppConfig.meetingUrlBase}/${chat.idChat}`,
      user: { idPersona: user?.idPersona, nombre: bestUserName(user), email: user?.email },
      TOKEN: token,
      SESSION_ID,
    };
    return maybeOpenURL({
      url: `quelvameeting://app?data=${encodeURIComponent(JSON.stringify(call))}`,
      // The address carries the session, and any app could claim its scheme.
      onlyIn: { packageName: storeIds.playStoreId, className: activity },
      config: { appName: 'quelva-meeting', appStoreLocale: i18n.locale, ...storeIds },
      alertMessage: {
        title: t('MSG_quelva_meeting_no_instalada'),
        body: t('MSG_una_vez_instalada_debe_volver_a_realizar_esta_videollamada_desde_el_chat_quelva'),
      },
    });
  };
