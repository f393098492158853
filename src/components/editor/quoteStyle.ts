/*
 * Builds the CSS for quotes as one string, for a page to put into its styles. General rules for
 * the frame and its label come first, then two rules for each entry of `quoteColors`, then the
 * looks of single fields. The rules by kind name two classes and so outweigh the general border
 * colour. A `comentario` takes the left edge of `actividad` but keeps its own colour on the label.
 */
import { AppColors } from '@/components/ui/theme';
import { QUOTE_CLASS, quoteColors } from './htmlVocabulary';

/**
 * Holds double quotes, so it fits a style sheet but would end a `style` attribute written in
 * double quotes.
 */
export const FONTS = 'Roboto, "Helvetica Neue", Helvetica, Arial, sans-serif';

/**
 * Followed directly by `.kind` it asks for both classes on one element; followed by a blank it
 * reaches for descendants.
 */
const quote = `.${QUOTE_CLASS}`;

/** How a page draws quoted activities, comments, messages and tickets. */
export const quoteStyle = `
  ${quote} {
    position: relative; min-width: 200px; margin: 3rem 0 2rem; padding: 1rem 2rem 1.5rem 1rem;
    background: #f2f2f2; border: 1px solid #bdbdbd; border-left-width: 2px; font-family: ${FONTS};
  }
  ${quote} .campo.tipo { position: absolute; top: -19px; left: -2px; }
  ${quote} .campo.tipo > .valor {
    display: block; height: 19px; padding: 0 8px; background: #bdbdbd; color: ${AppColors.white};
    font-size: 11px; line-height: 19px; text-align: center; text-transform: uppercase;
  }
  ${Object.entries(quoteColors)
    .map(
      ([kind, color]) => `
        ${quote}.${kind} { border-left-color: ${kind === 'comentario' ? quoteColors.actividad : color}; }
        ${quote}.${kind} > .campo.tipo > .valor { background: ${color}; }`,
    )
    .join('')}
  ${quote} .campo.autor .valor { font-size: 1.1em; font-weight: bold; color: #727272; }
  ${quote} .campo.fecha .valor { display: block; margin-bottom: 1rem; font-size: 0.9em; color: #727272; }
  .vistaPathV2 { display: flex; }
  .vistaPathV2 > .segmento {
    flex: 1 1 0; min-width: 0; padding: 0 5px; overflow: hidden; white-space: nowrap; text-overflow: ellipsis;
    font-size: 0.8em; color: ${AppColors.white}; background: ${AppColors.primary};
  }
  .vistaPathV2 > .segmento:nth-child(1) { background: #003b5c; }
  .vistaPathV2 > .segmento:nth-child(2) { background: #006299; }
  ${quote}.actividad .campo.titulo { font-size: 18px; color: ${AppColors.primary}; }
  ${quote}.mensaje .campo.asunto, ${quote}.ticketIncidencia .campo.titulo {
    font-size: 18px; color: ${AppColors.citaMessageSubject};
  }`;
