/*
 * Shows a person's presence as a coloured dot with a text, read from the presence map in the
 * store. Typing in the given chat comes before the general status, and the time of the last
 * connection is added on request.
 */
import dayjs from 'dayjs';
import { StyleSheet, Text, View } from 'react-native';
import { AppColors } from '@/components/ui/theme';
import { useToday } from '@/components/ui/useToday';
import type { PersonRecord } from '@/core/records';
import { useAppSelector } from '@/core/store/hooks';
import { type TextKey, t } from '@/i18n';
import { isActivePerson } from '../ChatUtils';
import { userStatus } from '../codes';

const STATES: Partial<Record<string, [color: string, text: TextKey]>> = {
  [userStatus.disconnected]: [AppColors.disconnected, 'MSG_desconectado'],
  [userStatus.connected]: [AppColors.connected, 'MSG_conectado'],
  [userStatus.inline]: [AppColors.inline, 'MSG_en_linea'],
  [userStatus.inactive]: [AppColors.inactive, 'MSG_inactivo'],
  [userStatus.writting]: [AppColors.writting, 'MSG_escribiendo'],
};

type Props = { idChat: string; currentUser: PersonRecord; showLastConnection?: boolean };

export function ChatUserStatusIndicator({ idChat, currentUser, showLastConnection }: Props) {
  useToday();
  const presence = useAppSelector(({ chats }) => chats.users[String(currentUser.idPersona)]);
  // Someone typing in another chat keeps the plain status here.
  const status = presence?.writingInChat === idChat ? userStatus.writting : presence?.status;
  // A person who is not active, or has no known presence, appears as disconnected. A status absent
  // from STATES gives the gray dot and no text.
  const [color = AppColors.gray, text] =
    STATES[(isActivePerson(currentUser) && status) || userStatus.disconnected] ?? [];
  // Tests the status before that fallback, so a person without presence data gets no time.
  const since = showLastConnection && status === userStatus.disconnected && presence?.lastConnection;
  return (
    <View style={styles.line}>
      <View style={[styles.dot, { backgroundColor: color }]} />
      <Text numberOfLines={1} style={styles.text}>
        {text && t(text)}
        {since ? `, ${dayjs(since).fromNow()}` : ''}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 5, flexShrink: 1 },
  dot: { width: 10, height: 10, borderRadius: 5 },
  text: { flexShrink: 1, fontSize: 12, color: AppColors.textSecondary },
});
