/*
 * Draws one chat of a list as a pressable row: icon, title, a second line that depends on the kind
 * of chat, an unread badge, and marks with the time of the last change. The row receives only an
 * id and takes the record from useChat, so the parent need not pass a changed record down. A press
 * hands that record back to the parent, which decides where to go; a long press opens the card of
 * the other person, if the chat has one.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Badge } from '@/components/ui/Badge';
import { Icon } from '@/components/ui/icons/Icon';
import { ListItemTitle } from '@/components/ui/screen/ListItemTitle';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { useToday } from '@/components/ui/useToday';
import { push } from '@/core/navigation/navigation';
import { useMe } from '@/core/store/hooks';
import { cappedCount } from '@/core/utils/numbers';
import { t } from '@/i18n';
import { getActiveUsersChat, getChatTitle, isActivePerson } from '../ChatUtils';
import { lastChangeText } from '../chatTimes';
import { chatType } from '../codes';
import type { ChatRecord } from '../records';
import { useChat } from '../useChat';
import { ChatIcon } from './ChatIcon';
import { ChatUserStatusIndicator } from './ChatUserStatusIndicator';

/**
 * Counts what getActiveUsersChat leaves of the chat, not its raw member list: three people left
 * give "3 " followed by the translated word.
 */
export const membersText = (chat: ChatRecord) => `${getActiveUsersChat(chat).length} ${t('MSG_integrantes')}`;

/**
 * The kind of chat is settled before the person is looked at, so a group shows its count even if
 * its record also carries a person.
 */
function Subtitle({ chat }: { chat: ChatRecord }) {
  const { idTipoChat, idChat, integranteChatPrivadoMovil: person } = chat;
  if (idTipoChat === chatType.interchange)
    return <Text style={styles.small}>{t('MSG_un_lugar_privado_donde_guardar_cosas')}</Text>;
  if (idTipoChat === chatType.group || idTipoChat === chatType.diffusion)
    return <Text style={styles.small}>{membersText(chat)}</Text>;
  // Without a person there is nothing to say, and the row keeps its title alone.
  if (!person) return null;
  return (
    <>
      {!!person.entorno?.nombre && <Text numberOfLines={1} style={styles.small}>{`[${person.entorno.nombre}]`}</Text>}
      <View style={styles.line}>
        <ChatUserStatusIndicator idChat={idChat} currentUser={person} />
        {isActivePerson(person) && !!person.extensionTelefonica && (
          <View style={[styles.line, styles.extension]}>
            <Icon name="phone" solid size={11} color={AppColors.success} />
            <Text style={styles.small}>{person.extensionTelefonica}</Text>
          </View>
        )}
      </View>
    </>
  );
}

export const ChatItem = memo(
  ({ idChat, handleGoToChat }: { idChat: string; handleGoToChat: (chat: ChatRecord) => void }) => {
    const chat = useChat(idChat);
    const me = useMe();
    // The returned value is not read. Like the hooks above, it must run before the early return
    // below, because React needs the same hooks in the same order on every render, also while the
    // chat is missing.
    useToday();
    if (!chat) return null;
    // Zero and undefined both mean no badge and a label with the title alone. The `!!unread` in
    // the markup matters: a bare 0 would be rendered as text outside a Text, which React Native
    // rejects. A muted chat with 3 unread keeps its badge, but in gray and without the bold title.
    const { numMensajesNoLeidos: unread, integranteChatPrivadoMovil: currentUser } = chat;
    const title = getChatTitle(chat, me);
    return (
      <Touchable
        label={unread ? `${title}, ${t('MVL_NUM_sin_leer', { num: unread })}` : title}
        onPress={() => handleGoToChat(chat)}
        onLongPress={currentUser && (() => push('userInfo', { currentUser }))}
        style={styles.row}
      >
        <ChatIcon chat={chat} />
        <View style={styles.texts}>
          <ListItemTitle numberOfLines={1} style={!!unread && !chat.estaSilenciada && styles.unread}>
            {title}
          </ListItemTitle>
          <Subtitle chat={chat} />
        </View>
        {!!unread && (
          <Badge
            value={cappedCount(unread)}
            size={22}
            style={styles.badge}
            color={chat.estaSilenciada ? AppColors.darkGray : undefined}
          />
        )}
        <View style={styles.marks}>
          <View style={styles.line}>
            {!!chat.estaSilenciada && (
              <Icon name="volume-mute" size={16} color={AppColors.darkGray} label={t('MSG_silenciar_notificaciones')} />
            )}
            {!!chat.destacada && (
              <Icon name="star-shooting" solid size={16} color={AppColors.favorite} label={t('MVL_destacada')} />
            )}
          </View>
          {chat.idTipoChat !== chatType.interchange && (
            <Text style={styles.small}>{lastChangeText(chat.ultimaModificacionMS)}</Text>
          )}
        </View>
      </Touchable>
    );
  },
);

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    minHeight: 73,
    gap: 12,
    paddingHorizontal: 14,
    paddingVertical: 6,
    borderBottomWidth: 1,
    borderBottomColor: AppColors.lightGray,
  },
  texts: { flex: 1, gap: 1 },
  badge: { alignSelf: 'center' },
  unread: { fontWeight: 'bold' },
  small: { fontSize: 12, color: AppColors.textSecondary },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  extension: { marginLeft: 'auto' },
  marks: { minWidth: 50, alignItems: 'flex-end', gap: 4 },
});
