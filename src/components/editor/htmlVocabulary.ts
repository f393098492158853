import { AppColors } from '@/components/ui/theme';

/** The class of what the server wants hidden. */
export const HIDDEN_CLASS = 'oculto';

// It lives beside the editor page's script, which cannot import the theme.
export { MENTION_CLASS } from './page/protocol';

/** The class of the box around a quoted activity, comment, message or ticket. */
export const QUOTE_CLASS = 'citaQuelva';

/** The class that tells the kind of a quote, with that kind's colour. Where a box has several, the first holds. */
export const quoteColors = {
  actividad: AppColors.citaActivityHeader,
  comentario: AppColors.citaCommentHeader,
  mensaje: AppColors.citaMessageHeader,
  ticketIncidencia: AppColors.citaIncidenceHeader,
} as const;
