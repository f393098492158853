/*
 * Supplies the pieces from which a ticket is drawn: its place, its title and body, its state and
 * its spam mark. Each takes the whole record and picks its own fields, so a caller needs no
 * knowledge of them. The flags choose between a compact form and a full one, and only the full
 * form renders HTML.
 */
import { StyleSheet, Text, View } from 'react-native';
import { HTMLRender } from '@/components/editor/html/HTMLRender';
import { AppColors } from '@/components/ui/theme';
import { decodeEntities, getTextWithoutHTML } from '@/core/utils/textWithoutHtml';
import { t } from '@/i18n';
import { stateOf, visibility } from '../IncidencesUtils';
import type { IncidenceRecord } from '../records';

type Props = { incidence: IncidenceRecord };

/**
 * Missing names are dropped before joining, so a ticket without a section reads "Informática" and
 * not "Informática > ". A missing counter counts as 0. Only exactly 1 takes the singular, so 0 is
 * followed by the plural.
 */
export function UbicationIncidence({ incidence, showNumComments }: Props & { showNumComments?: boolean }) {
  const { numTicket, ambito, seccion, contadores } = incidence;
  const comments = contadores?.numComentarios ?? 0;
  const names = [ambito?.nombre, seccion?.nombre].filter((name) => !!name);
  return (
    <View style={styles.place}>
      {!!numTicket && <Text style={[styles.small, styles.number]}>{numTicket}</Text>}
      <Text style={styles.small}>{decodeEntities(names.join(' > '))}</Text>
      {showNumComments && (
        <Text
          style={styles.small}
        >{`${comments} ${t(comments === 1 ? 'MSG_comentario' : 'MSG_comentarios').toLowerCase()}`}</Text>
      )}
    </View>
  );
}

/** What a row's three lines can show of a text of any length, and a fourth line, so that they end in an ellipsis. */
const excerptOf = (html: string) => getTextWithoutHTML(html.slice(0, 1000)).slice(0, 300).split('\n', 4).join('\n');

/**
 * In reduced mode the body becomes plain text of at most 300 characters. The HTML is cut to 1000
 * before its markup is removed, so a very long body costs a row no more than a short one. The
 * title is selectable only in the full form.
 */
export function BodyIncidence({ incidence: { titulo, texto = '' }, reduceMode }: Props & { reduceMode?: boolean }) {
  return (
    <View style={styles.body}>
      <Text selectable={!reduceMode} style={[styles.title, !reduceMode && styles.large]}>
        {decodeEntities(titulo)}
      </Text>
      {reduceMode ? (
        <Text numberOfLines={3} style={styles.excerpt}>
          {excerptOf(texto)}
        </Text>
      ) : (
        <HTMLRender selectable text={texto} />
      )}
    </View>
  );
}

/**
 * The prefix goes in front of the translated state inside the same chip. stateOf supplies a text
 * key and both colours, so the wording and the look of a state are decided together.
 */
export function StateChip({ incidence, prefix = '' }: Props & { prefix?: string }) {
  const { texto, color, textColor } = stateOf(incidence);
  return <Text style={[styles.chip, { backgroundColor: color, color: textColor }]}>{prefix + t(texto)}</Text>;
}

/**
 * Draws nothing for other visibilities or for a ticket that has none, so callers can place it
 * without a condition.
 */
export function SpamMark({ incidence }: Props) {
  if (incidence.visibilidad?.id !== visibility.spam) return null;
  return <Text style={[styles.chip, styles.spam]}>{t('MSG_spam__INCIDENCIAS')}</Text>;
}

const styles = StyleSheet.create({
  place: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 8, rowGap: 2 },
  small: { fontSize: 12, color: AppColors.closeIconColor },
  number: { paddingHorizontal: 6, paddingVertical: 2, borderRadius: 4, backgroundColor: AppColors.lightGray },
  body: { gap: 4 },
  title: { fontSize: 15, fontWeight: 'bold', color: AppColors.secondary },
  large: { fontSize: 18 },
  excerpt: { fontSize: 14, lineHeight: 20, color: AppColors.textPrimary },
  chip: {
    alignSelf: 'flex-start',
    paddingHorizontal: 8,
    paddingVertical: 4,
    borderRadius: 6,
    fontSize: 12,
    fontWeight: '500',
  },
  spam: { color: AppColors.white, backgroundColor: AppColors.error, transform: [{ rotate: '-6deg' }] },
});
