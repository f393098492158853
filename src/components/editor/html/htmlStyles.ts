/*
 * Holds the styles that `HtmlContent` gives the renderer, one record keyed by tag name and one by
 * class. The class record covers mentions and the parts of a quote box, and takes the colours of
 * the quote kinds from `quoteColors`.
 */
import type { MixedStyleRecord } from '@native-html/render';
import { AppColors } from '@/components/ui/theme';
import { MENTION_CLASS, QUOTE_CLASS, quoteColors } from '../htmlVocabulary';

export const tagsStyles: MixedStyleRecord = {
  a: { color: AppColors.link, textDecorationColor: AppColors.link },
  blockquote: { borderLeftWidth: 5, borderLeftColor: AppColors.blockquote, paddingLeft: 5 },
  b: { fontWeight: 'bold' },
};

/**
 * Shared by `asunto` and by `tituloTicketIncidencia`, the class `cleanHtml` puts on a ticket's
 * title so that it does not look like a plain `titulo`.
 */
const subject = { color: AppColors.citaMessageSubject, paddingLeft: 10, marginTop: 10, fontSize: 18 };

/**
 * A kind adds only the colour of the left edge; the edge's width of 3 comes from the quote class.
 * A box with the classes `citaQuelva mensaje` thus needs both entries. A new kind in `quoteColors`
 * gets its entry here by itself.
 */
export const classesStyles: MixedStyleRecord = {
  [MENTION_CLASS]: { color: AppColors.link },
  [QUOTE_CLASS]: {
    borderLeftWidth: 3,
    borderBottomWidth: 1,
    borderRightWidth: 1,
    borderColor: AppColors.gray,
    borderTopLeftRadius: 4,
    paddingBottom: 10,
    color: AppColors.black,
    backgroundColor: AppColors.lightGray,
  },
  ...Object.fromEntries(Object.entries(quoteColors).map(([kind, borderLeftColor]) => [kind, { borderLeftColor }])),
  tipo: {
    paddingVertical: 5,
    paddingLeft: 10,
    backgroundColor: AppColors.primary,
    color: AppColors.white,
    fontWeight: '500',
    textTransform: 'uppercase',
  },
  ubicacion: { color: AppColors.citaHeaderUsername, paddingLeft: 10, fontSize: 14 },
  layoutCabecera: { marginTop: 10, marginBottom: 10 },
  autor: { color: AppColors.citaHeaderUsername, paddingLeft: 10, fontSize: 16 },
  fecha: { fontSize: 12, paddingLeft: 10 },
  vistaPathV2: { flexDirection: 'row', marginTop: 10, width: '100%', overflow: 'hidden' },
  segmento: {
    flex: 1,
    paddingVertical: 2,
    paddingLeft: 5,
    paddingRight: 5,
    backgroundColor: AppColors.primary,
    color: AppColors.white,
    borderRightWidth: 1,
    borderRightColor: AppColors.white,
  },
  titulo: { color: AppColors.primary, paddingLeft: 10, fontSize: 18 },
  texto: { paddingLeft: 10 },
  asunto: subject,
  tituloTicketIncidencia: subject,
  destinatario: { fontSize: 12, paddingLeft: 10 },
};
