/*
 * Draws a centred notice for events such as calls, audio rooms and polls, with the sentence from
 * informationText and the hour. The control field selects the icon and, together with controlData,
 * the colours. A poll that has controlData can be pressed and opens its quiz screen; other notices
 * are plain text.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import type { ChatMessageRecord } from '../records';
import { useMessageHost } from './host';
import { hourOf, informationText } from './messageTexts';

/**
 * Gives the colour of text and icon first, the background second. Only the end of a call that was
 * not answered stands out: primary if this user started it, error if it came from someone else. An
 * end without controlData gets the neutral pair.
 */
function colorsOf({ control, controlData }: ChatMessageRecord) {
  if (control !== 'videoLlamadaEnd' || !controlData || controlData.atendido)
    return [AppColors.secondary, 'rgba(255, 255, 255, 0.5)'];
  return controlData.iniciadoPorMi ? [AppColors.primary, '#dfe5eb'] : [AppColors.error, '#f5e4e4'];
}

/** A message that tells an event: a notice across the conversation. */
export function MessageSystem({ message, afterCallStart }: { message: ChatMessageRecord; afterCallStart: boolean }) {
  const { control, controlData, idChat } = message;
  const text = informationText(message, useMessageHost().usersChat);
  const [color, backgroundColor] = colorsOf(message);
  // Built once because it is used in two places: inside the Touchable of a poll, or on its own.
  const sentence = <Text style={[styles.sentence, { color }]}>{text}</Text>;
  // Undefined without controlData, but the arrow is then not drawn at all.
  const outgoing = controlData?.iniciadoPorMi;
  // The prefix test covers both the start and the end of a call. An end that directly follows its
  // start gets joined, whose top margin of -8 replaces the 1 of marginVertical and pulls the two
  // notices together.
  return (
    <View
      style={[styles.notice, { backgroundColor }, control === 'videoLlamadaEnd' && afterCallStart && styles.joined]}
    >
      {control?.startsWith('videoLlamada') && (
        <View>
          <Icon name="video" size={20} color={color} />
          {controlData && (
            <Icon name={outgoing ? 'arrow-right' : 'arrow-left'} solid size={10} color={color} style={styles.arrow} />
          )}
        </View>
      )}
      {control === 'audioRoomSession' && <Icon name="walkie-talkie" size={20} color={color} />}
      {control === 'votacion' && <Icon name="poll-h" size={20} color={AppColors.primary} />}
      {control === 'votacion' && controlData ? (
        <Touchable
          label={`${text}: ${decodeEntities(controlData.titular)}`}
          onPress={() => push('quizzes', { idChat, idVotacion: controlData.idVotacion })}
          style={styles.quiz}
        >
          {sentence}
          <Text style={styles.title}>{decodeEntities(controlData.titular)}</Text>
        </Touchable>
      ) : (
        sentence
      )}
      <Text style={styles.hour}>{hourOf(message)}</Text>
    </View>
  );
}

/**
 * sentence and quiz may shrink, so long text wraps and leaves the icon and hour their room.
 */
const styles = StyleSheet.create({
  notice: {
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    marginHorizontal: 20,
    marginVertical: 1,
    paddingHorizontal: 10,
    paddingVertical: 5,
    borderRadius: 5,
  },
  joined: { marginTop: -8 },
  arrow: { position: 'absolute', top: 5, left: 3, transform: [{ rotate: '-50deg' }] },
  sentence: { flexShrink: 1, fontSize: 12 },
  quiz: { flexShrink: 1 },
  title: { fontSize: 12, fontWeight: 'bold', color: AppColors.link },
  hour: { alignSelf: 'flex-end', fontSize: 11, color: AppColors.textSecondary },
});
