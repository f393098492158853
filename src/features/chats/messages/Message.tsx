/*
 * Draws one row of a conversation: a day heading where a day starts, then an event notice or a
 * bubble with its side buttons. Row gets its layout decisions from describeMessage, which weighs
 * the message, its neighbours and the host, and hands the resulting kind to Body, which picks the
 * content component. Presses and swipes end in optional callbacks of the host context. The memo at
 * the end compares messages by identity, so a changed message has to arrive as a new object; one
 * altered in place would not draw again through its props.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { CircleIcon } from '@/components/ui/badges/CircleIcon';
import { SwipeRow } from '@/components/ui/gestures/SwipeRow';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { useToday } from '@/components/ui/useToday';
import { parseTimer } from '@/features/countdown/records';
import { Timer } from '@/features/countdown/Timer';
import { MessageQuiz } from '@/features/quizzes/components/MessageQuiz';
import { t } from '@/i18n';
import { canQuoteMessage } from '../ChatUtils';
import { dayTexts } from '../chatTimes';
import type { ChatMessageRecord } from '../records';
import { deliveryOf, describeMessage, type MessageKind, type Neighbours } from './describeMessage';
import { useMessageHost } from './host';
import { MessageAudio } from './MessageAudio';
import { MessageImage } from './MessageImage';
import { MessageNotebookPage } from './MessageNotebookPage';
import { MessageSystem } from './MessageSystem';
import { MessageText } from './MessageText';
import { MessageVideo } from './MessageVideo';
import { MessageWrapper } from './MessageWrapper';
import { QuoteMessage } from './QuoteMessage';
import { UnsentNotice } from './UnsentNotice';

type Props = Neighbours & { currentMessage: ChatMessageRecord; index: number; messageHighlight?: boolean };

/**
 * Each media kind also needs its data, and the tests fall through in order. An 'audio' message
 * without fichero fails the first test, matches no later kind, and ends in MessageText because its
 * kind is not 'timer'.
 */
function Body({ kind, message, own }: { kind: MessageKind; message: ChatMessageRecord; own: boolean }) {
  const { fichero, votacion, idChat = '', idMensajeChat } = message;
  if (kind === 'audio' && fichero) return <MessageAudio file={fichero} />;
  if (kind === 'file' && fichero) return <MessageImage message={message} file={fichero} />;
  if (kind === 'video' && fichero) return <MessageVideo message={message} file={fichero} />;
  if (kind === 'quiz' && votacion) return <MessageQuiz idChat={idChat} idMensajeChat={idMensajeChat} data={votacion} />;
  if (kind === 'note') return <MessageNotebookPage texto={message.texto} own={own} />;
  if (kind !== 'timer') return <MessageText message={message} own={own} />;
  // Only the kind 'timer' gets this far. When parseTimer gives null, the bubble stays without a
  // body.
  const timer = parseTimer(message.texto);
  return timer && <Timer timer={timer} style={styles.timer} />;
}

function Day({ ms }: { ms?: number }) {
  // The result is dropped, so the hook is here only for its effect on this component: dayTexts is
  // given nothing but ms, which stays the same when the calendar day changes.
  useToday();
  const { infoText, dateText } = dayTexts(ms);
  return (
    <View style={styles.day}>
      <Text style={styles.dayInfo}>{infoText}</Text>
      <Text style={styles.dayDate}>{dateText}</Text>
    </View>
  );
}

const Disc = ({ name, color = AppColors.darkGrayWithOpacity }: { name: GlyphName; color?: string }) => (
  <CircleIcon name={name} solid size={36} color={AppColors.white} backgroundColor={color} />
);

/**
 * label and onPress go to the Touchable, and what is left, name and color, goes to Disc. A button
 * without color therefore gets Disc's grey default.
 */
const SideButton = ({
  label,
  onPress,
  ...disc
}: {
  label: string;
  onPress: () => void;
  name: GlyphName;
  color?: string;
}) => (
  <Touchable label={label} onPress={onPress} style={styles.side}>
    <Disc {...disc} />
  </Touchable>
);

/**
 * After the named props are taken out, neighbours holds the messages before and after, which
 * describeMessage needs as one object.
 */
function Row({ currentMessage: message, index, messageHighlight, ...neighbours }: Props) {
  const host = useMessageHost();
  const { kind, own, startsDay, showUser, spaceBelow, canShare, hasOptions, canRerun } = describeMessage(
    message,
    neighbours,
    host,
  );
  // Any button switches the line to the narrow padding of withButton, as the button itself then
  // fills the free side.
  const hasButton = canShare || hasOptions || canRerun;
  // Kept apart from the line because its place depends on the sender: before the bubble for own
  // messages, after it for others, so on the side that faces the middle of the screen. The rerun
  // button comes right after the bubble in both cases.
  const buttons = (
    <>
      {canShare && (
        <SideButton name="share" label={t('MSG_compartir')} onPress={() => host.goToShare?.(message.fichero ?? {})} />
      )}
      {hasOptions && (
        <SideButton name="ellipsis-vertical" label={t('MSG_opciones')} onPress={() => host.showOptions?.(message)} />
      )}
    </>
  );
  // withButton has to stay last in the style array, since later styles win. For an own message it
  // turns the left padding of 64 into 12, and the 46 wide button brings the total back to 58.
  const line = (
    <View style={[styles.line, own ? styles.right : styles.left, hasButton && styles.withButton]}>
      {own && buttons}
      <MessageWrapper message={message} index={index} own={own} showUser={showUser} kind={kind}>
        {message.mensajeCitado && (
          <QuoteMessage quoted={message.mensajeCitado} onLongPress={() => host.onSelectedMessage?.(message)} />
        )}
        <Body kind={kind} message={message} own={own} />
      </MessageWrapper>
      {canRerun && (
        <SideButton
          name="rotate-right"
          color={AppColors.highlightWithOpacity}
          label={t('MVL_repetir_accion')}
          onPress={() => host.onRerun?.(message)}
        />
      )}
      {!own && buttons}
    </View>
  );

  // A hidden message keeps its outer View without a margin, so it can still carry the day heading
  // when it is the first of its day. Swiping exists only if the host has setMessageToReply, and is
  // disabled for messages that canQuoteMessage refuses. The notice for a pending own message
  // stands outside the swiped line and does not move with it.
  return (
    <View style={{ marginBottom: kind === 'hidden' ? 0 : spaceBelow }}>
      {startsDay && <Day ms={message.fechaHoraMS} />}
      {kind !== 'hidden' && (
        <View style={[styles.area, messageHighlight && styles.highlighted]}>
          {kind === 'information' ? (
            <MessageSystem message={message} afterCallStart={neighbours.previousMessage?.control === 'videoLlamada'} />
          ) : host.setMessageToReply ? (
            <SwipeRow
              springBack
              panelWidth={90}
              disabled={!canQuoteMessage(message)}
              left={
                <View style={styles.replyPanel}>
                  <Disc name="reply" />
                </View>
              }
              onOpen={() => host.setMessageToReply?.(message)}
            >
              {line}
            </SwipeRow>
          ) : (
            line
          )}
          {own && deliveryOf(message) === 'pending' && <UnsentNotice localId={message.idMensajeChat} />}
        </View>
      )}
    </View>
  );
}

/** A row's place changes with every new message, and nothing that it shows depends on it or on a neighbour's marks. */
export const Message = memo(
  Row,
  (before, now) =>
    before.currentMessage === now.currentMessage &&
    before.messageHighlight === now.messageHighlight &&
    before.previousMessage?.idMensajeChat === now.previousMessage?.idMensajeChat &&
    before.nextMessage?.idMensajeChat === now.nextMessage?.idMensajeChat,
);

/**
 * left and right leave 64 free on the side opposite the bubble, which shows at a glance who wrote
 * it.
 */
const styles = StyleSheet.create({
  area: { paddingVertical: 2 },
  highlighted: { backgroundColor: AppColors.highlightMessage },
  line: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 12 },
  left: { paddingRight: 64 },
  right: { paddingLeft: 64, justifyContent: 'flex-end' },
  withButton: { paddingLeft: 12, paddingRight: 12 },
  side: { width: 46, alignItems: 'center' },
  replyPanel: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  timer: { width: 240, maxWidth: '100%', marginVertical: 3 },
  day: {
    alignSelf: 'center',
    alignItems: 'center',
    marginTop: 15,
    marginBottom: 10,
    paddingHorizontal: 12,
    paddingVertical: 3,
    borderRadius: 8,
    backgroundColor: AppColors.highlight,
  },
  dayInfo: { fontSize: 12, fontWeight: '600', color: AppColors.white },
  dayDate: { fontSize: 11, fontWeight: '300', color: AppColors.white },
});
