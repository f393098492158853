/*
 * Draws the header of a chat: its icon, its title and a line below that depends on the type of
 * chat. A chat with a currentUser shows that person's status, and a group or diffusion chat shows
 * its members, or that somebody in the group is writing.
 */
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useAppSelector, useMe } from '@/core/store/hooks';
import { t } from '@/i18n';
import { getChatTitle } from '../ChatUtils';
import { chatType } from '../codes';
import { ChatIcon } from '../components/ChatIcon';
import { membersText } from '../components/ChatItem';
import { ChatUserStatusIndicator } from '../components/ChatUserStatusIndicator';
import type { ChatRecord } from '../records';
import { useChat } from '../useChat';

/** It follows the chat by itself: every message changes the record, and setting a header redraws the navigator. */
export function TitleHeaderChat({ opened }: { opened: ChatRecord }) {
  // The record that the screen was opened with serves until useChat finds one.
  const chat = useChat(opened.idChat) ?? opened;
  const me = useMe();
  const { idChat, idTipoChat, integranteChatPrivadoMovil: currentUser } = chat;
  const isGroup = idTipoChat === chatType.group;
  // The result is a plain boolean, so changes to users redraw the header when the answer flips and
  // not at each one. A member who writes in another chat doesn't count, as writingInChat must
  // equal this idChat.
  const somebodyWrites = useAppSelector(
    ({ chats }) =>
      isGroup &&
      !!chat.integrantes?.some(({ persona }) => chats.users[String(persona?.idPersona)]?.writingInChat === idChat),
  );
  // A window 390 wide gives a header of 270, and turning the phone computes it again.
  return (
    <View style={[styles.header, { width: useWindowDimensions().width - 120 }]}>
      <ChatIcon chat={chat} size={40} onPress={() => currentUser && push('userInfo', { currentUser })} />
      <View style={styles.texts}>
        <Text role="heading" numberOfLines={1} style={styles.title}>
          {getChatTitle(chat, me)}
        </Text>
        {currentUser && <ChatUserStatusIndicator idChat={idChat} currentUser={currentUser} showLastConnection />}
        {(isGroup || idTipoChat === chatType.diffusion) && (
          <Text style={styles.subtitle}>{somebodyWrites ? t('MSG_escribiendo_tresPuntos') : membersText(chat)}</Text>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: 6, maxWidth: '100%' },
  texts: { flex: 1 },
  title: { fontSize: 16, fontWeight: 'bold', color: AppColors.primary },
  subtitle: { fontSize: 12, color: AppColors.primary },
});
