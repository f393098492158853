/*
 * Draws a chat message's poll as a group of radio options with a bar for each share and the total
 * below. Results come from the store or, until it has them, from the message itself. Pressing an
 * option sends the vote through `useSubmit`, and the answer lands in `state.quiz.results`, from
 * where the new shares reach the screen.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { useAppSelector } from '@/core/store/hooks';
import { type Id, sameId } from '@/core/utils/sameId';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import { t } from '@/i18n';
import { getQuizResults, voteInQuiz } from '../actions';
import type { QuizRecord } from '../records';

type Props = { idChat: Id; idMensajeChat: Id; data: QuizRecord };

export function MessageQuiz({ idChat, idMensajeChat, data }: Props) {
  const { idVotacion } = data;
  // The id becomes a string because `includes` doesn't convert: a numeric 12 would never match
  // '12'.
  const wasSeen = useAppSelector(({ chats }) => chats.visibleMessages[idChat]?.includes(String(idMensajeChat)));
  const results = useAppSelector(({ quiz }) => quiz.results[idVotacion]) ?? data.resultados;
  const { busy, submit } = useSubmit();
  // Until the message is in the chat's visible list no reader is handed over, so a quiz that
  // wasn't seen asks for nothing.
  useLoad(wasSeen ? getQuizResults : undefined, idVotacion);
  const total = results?.totalVotos ?? 0;

  // `candidatos` may be an array or an object by key, and `Object.values` takes both. While a vote
  // is under way every option is disabled, and pressing the chosen one sends nothing.
  return (
    <View role="radiogroup" aria-label={decodeEntities(data.titular)} style={styles.quiz}>
      <Text style={styles.title}>{decodeEntities(data.titular)}</Text>
      {Object.values(data.candidatos ?? {}).map(({ idCandidato, nombre, color = AppColors.primary }) => {
        const chosen = sameId(results?.tuVoto?.idCandidato, idCandidato);
        const share = results?.recuento?.[idCandidato]?.porcentaje ?? 0;
        // Tells no count at all (no figure) from a counted zero (`0 %`). With a `porcentaje` of 40
        // the text is `40 %` and the bar `40%` wide; a candidate missing from the count gets 0.
        const figure = results?.recuento ? `${share} %` : '';
        return (
          <Touchable
            key={idCandidato}
            role="radio"
            label={`${decodeEntities(nombre)} ${figure}`}
            aria-checked={chosen}
            disabled={busy}
            onPress={() => chosen || submit(voteInQuiz({ idVotacion, idCandidato }))}
            style={styles.option}
          >
            <Icon name={chosen ? 'check-circle' : 'circle'} solid={chosen} size={22} color={AppColors.primary} />
            <View style={styles.count}>
              <View style={styles.line}>
                <Text style={styles.name}>{decodeEntities(nombre)}</Text>
                <Text style={styles.figure}>{figure}</Text>
              </View>
              <View style={styles.track}>
                <View style={{ width: `${share}%`, flex: 1, backgroundColor: color }} />
              </View>
            </View>
          </Touchable>
        );
      })}
      <Text
        style={styles.figure}
      >{`${total} ${t(total === 1 ? 'MSG_voto__WIDGETFONDO' : 'MSG_votos__WIDGETFONDO')}`}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  quiz: { width: 250, maxWidth: '100%', gap: 2, padding: 6 },
  title: { fontSize: 16, fontWeight: '500', color: AppColors.messageText },
  option: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  count: { flex: 1, gap: 4 },
  line: { flexDirection: 'row', gap: 8 },
  name: { flex: 1, fontSize: 14, color: AppColors.messageText },
  figure: { fontSize: 13, color: AppColors.closeIconColor },
  track: { height: 5, borderRadius: 3, overflow: 'hidden', backgroundColor: AppColors.actionButtonOpacity },
});
