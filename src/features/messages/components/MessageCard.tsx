/*
 * Draws one entry of a message thread, the opening message or one of its answers, as a card with
 * sender, text, files and buttons. The card receives the whole thread and a position, picks the
 * record to draw, and hands both to `UserInfo`, because marking an answer as read needs the
 * thread's id as well as the answer's own. Whether the text is expanded is kept by the owner,
 * which `onExpand` asks to change it. Read marks go to the store through `setRead`, while taps on
 * people, files and the reply button open other screens with `push`.
 */
import { useMemo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { HTMLRender } from '@/components/editor/html/HTMLRender';
import { PersonAvatar } from '@/components/ui/avatar/PersonAvatar';
import { IconButton, OptionsButton } from '@/components/ui/controls/IconButton';
import { Icon } from '@/components/ui/icons/Icon';
import { ReadMore } from '@/components/ui/ReadMore';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { prepareTextQuelva } from '@/core/utils/textAbstract';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import { bestUserName } from '@/core/utils/UserUtils';
import { NotificationIndicator } from '@/features/timeline/cards/NotificationIndicator';
import { t } from '@/i18n';
import { setRead } from '../actions';
import { canReply } from '../MessageUtils';
import type { InternalMessageRecord } from '../records';

type Props = {
  /**
   * The whole thread even when an answer is drawn: the subject, the right to reply and the target
   * of a reply are taken from it.
   */
  thread: InternalMessageRecord;
  /** Of the answer to draw, counted from 1; 0 draws the message itself. */
  position: number;
  /**
   * Makes a difference only for a text that `prepareTextQuelva` marks with `showReadMore`; a
   * shorter one is drawn whole either way.
   */
  expanded: boolean;
  onExpand: () => void;
  onOptions: () => void;
};

export function MessageCard({ thread, position, expanded, onExpand, onOptions }: Props) {
  // Asked of the thread and not of the drawn answer, so the cards of one thread agree on it.
  const mayReply = useAppSelector(({ user }) => canReply(thread, user.user));
  // Positions start at 1 and the array at 0, so position 2 reads `respuestas[1]`. Position 0 reads
  // index -1, which is undefined, and the fallback then gives the thread itself.
  const message = thread.respuestas?.[position - 1] ?? thread;
  // Keyed on the text alone: expanding the card or changing its read mark only picks between two
  // results that are already prepared.
  const { textoApps, abstractText, showReadMore } = useMemo(
    () => prepareTextQuelva(message.textoApps),
    [message.textoApps],
  );
  // Once the text is expanded both the abstract and the ReadMore button go, so the card itself
  // offers no way to shorten it again.
  const isShortened = showReadMore && !expanded;
  const files = message.ficheros ?? [];
  // Serves as the visible text and as the label of the button. One file takes the singular key;
  // none or two take the plural, so a message without files still shows a count of 0, beside a
  // grey clip.
  const filesText = `${files.length} ${t(files.length === 1 ? 'MSG_archivo' : 'MSG_archivos')}`;

  // Only position 0 gets the subject bar. The reply button stands at position 0 and at the last
  // answer: with three answers that is 0 and 3, not 1 or 2. Both pass the thread to `newMessage`,
  // so an answer is always tied to the opening message and never to another answer.
  return (
    <View role="article" style={position > 0 ? styles.answer : styles.message}>
      {position === 0 && (
        <View style={styles.subject}>
          <Icon name="envelope" size={18} color={AppColors.white} />
          <Text role="heading" style={styles.subjectText}>
            {decodeEntities(thread.asunto)}
          </Text>
        </View>
      )}
      <UserInfo thread={thread} message={message} position={position} />
      <View style={styles.text}>
        <HTMLRender text={isShortened ? abstractText : textoApps} />
      </View>
      {isShortened && <ReadMore handlePressComponent={onExpand} />}
      <View style={styles.footer}>
        <Touchable
          label={filesText}
          onPress={() => push('listElements', { typeElement: 'files', options: files })}
          style={styles.files}
        >
          <Icon name="paperclip" size={18} color={files.length > 0 ? AppColors.primary : AppColors.darkGray} />
          <Text style={styles.detail}>{filesText}</Text>
        </Touchable>
        <View style={styles.lines} />
        {mayReply && (position === 0 || position === thread.respuestas?.length) && (
          <IconButton icon="reply" label={t('MSG_responder')} onPress={() => push('newMessage', { message: thread })} />
        )}
        <OptionsButton onPress={onOptions} />
      </View>
    </View>
  );
}

function UserInfo({
  thread,
  message,
  position,
}: Pick<Props, 'thread' | 'position'> & { message: InternalMessageRecord }) {
  const dispatch = useAppDispatch();
  // Without an `idNotificacion` no indicator is drawn. Pressing it sends the opposite of
  // `isReaded`, and since that is undefined until the client sets it, the first press marks the
  // message as read.
  const { idMensaje, idNotificacion, isReaded, fecha_str, antiguedad } = message;
  // The empty object lets the reads below, such as `sender.entorno?.nombre`, work for a message
  // without a sender.
  const sender = message.personaDe ?? {};
  const recipients = message.personasPara ?? [];
  // The screen cuts this to one line, but the label keeps every name, and a tap lists the
  // recipients.
  const to = `${t('MSG_para')}: ${recipients.map((person) => bestUserName(person)).join(', ')}`;
  return (
    <View style={styles.info}>
      <View style={styles.picture}>
        <Touchable label={bestUserName(sender)} onPress={() => push('userInfo', { currentUser: sender })}>
          <PersonAvatar person={sender} size={50} />
        </Touchable>
        {position > 0 && <Text style={styles.position}>#{position}</Text>}
      </View>
      <View style={styles.lines}>
        <Text numberOfLines={1} style={styles.name}>
          {bestUserName(sender)}
        </Text>
        <Text numberOfLines={1} style={styles.detail}>
          {sender.entorno?.nombre}
        </Text>
        <Text style={styles.detail}>{[fecha_str, antiguedad].filter(Boolean).join(' - ')}</Text>
        <Touchable
          compact
          label={to}
          onPress={() => push('listElements', { typeElement: 'mentions', options: recipients })}
        >
          <Text numberOfLines={1} style={[styles.detail, styles.link]}>
            {to}
          </Text>
        </Touchable>
      </View>
      {!!idNotificacion && (
        <NotificationIndicator
          idNotification={idNotificacion}
          isReaded={isReaded}
          handleRead={() =>
            dispatch(setRead({ idThread: thread.idMensaje, idMensaje, idNotificacion, markAsReaded: !isReaded }))
          }
        />
      )}
    </View>
  );
}

/**
 * `lines` serves twice: it holds the texts beside the picture, and as an empty view in the footer
 * its `flex: 1` pushes the reply and options buttons to the right edge.
 */
const styles = StyleSheet.create({
  message: { borderTopWidth: 8, borderTopColor: AppColors.sidebarHeaderSection },
  answer: { marginLeft: 20, borderTopWidth: 1, borderTopColor: AppColors.sidebarHeaderSection },
  subject: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 12,
    paddingVertical: 9,
    backgroundColor: AppColors.primary,
  },
  subjectText: { flex: 1, fontSize: 15, fontWeight: '500', color: AppColors.white },
  info: { flexDirection: 'row', gap: 12, paddingTop: 10, paddingLeft: 12 },
  picture: { alignItems: 'center', gap: 2 },
  position: { fontSize: 11, fontWeight: 'bold', color: AppColors.textSecondary },
  lines: { flex: 1, gap: 1, paddingRight: 12 },
  name: { fontSize: 15, fontWeight: 'bold', color: AppColors.textPrimary },
  detail: { fontSize: 12, color: AppColors.closeIconColor },
  link: { color: AppColors.link },
  text: { paddingTop: 8, paddingHorizontal: 12 },
  footer: { flexDirection: 'row', paddingLeft: 12, paddingRight: 4 },
  files: { flexDirection: 'row', gap: 6 },
});
