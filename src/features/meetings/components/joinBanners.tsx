/*
 * Shows a banner while somebody is in a chat's video call or in its walkie-talkie room, with one
 * button to join and one to dismiss. Both wrappers ask for a head count over the socket when they
 * mount and again after a reconnection. The answer doesn't come back to them: the socket handlers
 * put it in the store, where the selectors pick it up.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { AppColors } from '@/components/ui/theme';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import type { Id } from '@/core/utils/sameId';
import { t } from '@/i18n';
import { useOnReconnect } from '@/service/socket/useOnReconnect';
import { getConnectedAudioRoomClients, getNumConnectedClients } from '../actions';

export function JoinVideoChat({ idChat, goToVideoCall }: { idChat: Id; goToVideoCall: () => void }) {
  const dispatch = useAppDispatch();
  const active = useAppSelector(({ videoChat }) => !!videoChat.videoChatsActives[idChat]);
  // The arrow hands the dispatch's result to React as the effect's return value, so `emitMessage`
  // must yield nothing or a cleanup function.
  useEffect(() => dispatch(getNumConnectedClients({ idChat })), [dispatch, idChat]);
  // Changes during a broken connection may have brought no message, so the count is asked for
  // again.
  useOnReconnect(() => dispatch(getNumConnectedClients({ idChat })));
  return (
    <JoinBanner active={active} icon="video" text={t('MSG_se_ha_iniciado_una_videoconferencia')} join={goToVideoCall} />
  );
}

export function JoinAudioRoom({ idRoom, goToAudioRoom }: { idRoom: Id; goToAudioRoom: () => void }) {
  const dispatch = useAppDispatch();
  // A room without an entry counts as 0 people, so no banner shows before the first answer.
  const active = useAppSelector(({ audioRooms }) => (audioRooms.connected[idRoom]?.numPersonas ?? 0) > 0);
  useEffect(() => dispatch(getConnectedAudioRoomClients({ idRoom })), [dispatch, idRoom]);
  useOnReconnect(() => dispatch(getConnectedAudioRoomClients({ idRoom })));
  return (
    <JoinBanner
      active={active}
      icon="walkie-talkie"
      text={t('MVL_se_esta_usando_el_walkie_talkie')}
      join={goToAudioRoom}
    />
  );
}

type Props = { active: boolean; icon: GlyphName; text: string; join: () => void };

function JoinBanner({ active, icon, text, join }: Props) {
  // The dismissal lasts as long as the component is mounted: a call that ends and starts again
  // meanwhile stays hidden. The hook has to stand before the early return, since React needs the
  // same hooks on each render.
  const [closed, setClosed] = useState(false);
  if (!active || closed) return null;
  return (
    <View role="status" style={styles.banner}>
      <Icon name={icon} solid size={20} color={AppColors.primary} />
      <Text style={styles.text}>{text}</Text>
      <Button title={t('MSG_unirse')} onPress={join} style={styles.button} />
      <Button type="clear" title={t('MSG_cerrar')} onPress={() => setClosed(true)} style={styles.button} />
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    zIndex: 10,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingLeft: 12,
    paddingVertical: 6,
    backgroundColor: AppColors.white,
    boxShadow: '0 1px 3px rgba(0, 0, 0, 0.2)',
  },
  text: { flex: 1, fontSize: 14, color: AppColors.textPrimary },
  button: { minWidth: 0, paddingHorizontal: 12 },
});
