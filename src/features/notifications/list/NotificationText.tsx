/*
 * Turns a notification's text into styled React Native text. The source is split into pieces that
 * follow one another from start to end, and the component nests a styled Text for each bold or
 * mention piece and leaves plain ones as bare strings.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/components/ui/icons/Icon';
import { AppColors } from '@/components/ui/theme';
import { decodeEntities } from '@/core/utils/textWithoutHtml';

type Piece = { at: number; text: string; look?: 'bold' | 'mention' };

const MARKED = /<(strong|b)>([\s\S]*?)<\/\1>|@[a-zÀ-ÖØ-öø-ÿ_.\d]+/gi;
/** A row is no place to read more. */
const SHOWN_CHARACTERS = 3000;

/** Only bold spans, mentions and line breaks count. Any other markup shows as it is. */
export function piecesOf(source: string): Piece[] {
  // The cut comes before the matching, so a bold span whose closing tag lies past the limit shows
  // as plain text, tag included.
  const text = (source.includes('Cita:[') ? source.replace(/[\r\n]/g, '') : source).slice(0, SHOWN_CHARACTERS);
  const pieces: Piece[] = [];
  let taken = 0;
  const add = (at: number, words: string, look?: Piece['look']) =>
    words && pieces.push({ at, look, text: decodeEntities(words.replace(/<br>/gi, '\n')) });
  // "Hi <b>Ann</b>!" gives "Hi " at 0, bold "Ann" at 3 and "!" at 13. Empty stretches are dropped,
  // so no two pieces share a position and it can serve as the React key.
  for (const { 0: whole, 2: bold, index } of text.matchAll(MARKED)) {
    add(taken, text.slice(taken, index));
    // The bold group is undefined only for a mention. Tags nested inside a bold span are removed.
    add(index, bold?.replace(/<\/?(?:strong|b)>/gi, '') ?? whole, bold === undefined ? 'mention' : 'bold');
    taken = index + whole.length;
  }
  add(taken, text.slice(taken));
  return pieces;
}

export function NotificationText({ source, quoted }: { source: string; quoted: boolean }) {
  return (
    <View style={styles.box}>
      {quoted && <Icon name="quote-left" solid size={15} color={AppColors.darkGray} />}
      <Text style={styles.text}>
        {piecesOf(source).map(({ at, text, look }) =>
          look ? (
            <Text key={at} style={styles[look]}>
              {text}
            </Text>
          ) : (
            text
          ),
        )}
      </Text>
      {quoted && <Icon name="quote-right" solid size={15} color={AppColors.darkGray} style={styles.closing} />}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { flexDirection: 'row', gap: 8, padding: 10, borderRadius: 6, backgroundColor: 'rgba(20, 121, 187, 0.05)' },
  text: { flex: 1, fontSize: 13, lineHeight: 19, color: AppColors.textPrimary },
  bold: { fontWeight: 'bold' },
  mention: { color: AppColors.link },
  closing: { alignSelf: 'flex-end' },
});
