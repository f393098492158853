import { AppColors } from '@/components/ui/theme';
import type { OwnPage } from '@/platform/frame/documents';
import { HIDDEN_CLASS, MENTION_CLASS, QUOTE_CLASS, quoteColors } from '../htmlVocabulary';
import { editorScript } from './editorScript.generated';

/** The room around the text. */
export const EDITOR_PADDING = { horizontal: 20, vertical: 10 };

const FONTS = 'Roboto, "Helvetica Neue", Helvetica, Arial, sans-serif';
const quote = `.${QUOTE_CLASS}`;

const surfaceStyle = `
  html { background: ${AppColors.white}; scrollbar-width: none; scroll-padding: 16px 0; }
  body { margin: 0; font: 16px/1.375 ${FONTS}; color: ${AppColors.textPrimary}; }
  #editor {
    position: relative; box-sizing: border-box; min-height: 100vh; outline: none; overflow-wrap: break-word;
    padding: ${EDITOR_PADDING.vertical}px ${EDITOR_PADDING.horizontal}px; caret-color: ${AppColors.link};
  }
  #editor.empty::before {
    content: attr(aria-placeholder); position: absolute; pointer-events: none; color: ${AppColors.placeholder};
    left: ${EDITOR_PADDING.horizontal}px; right: ${EDITOR_PADDING.horizontal}px;
  }
  p, ul, ol { margin: 0 0 8px; }
  ul, ol { padding-left: 28px; }
  h1, h2, h3 { line-height: 1.25; }
  a { color: ${AppColors.link}; text-decoration: none; }
  blockquote { margin: 8px 0; padding-left: 5px; border-left: 5px solid ${AppColors.blockquote}; }
  pre { white-space: pre-wrap; }
  iframe, object, embed { pointer-events: none; max-width: 100%; }
  img { max-width: 100%; object-fit: contain; }
  img[data-customstyle]:not([srcset$="#waiting"]) { height: auto !important; }
  img[srcset$="#waiting"] { background: ${AppColors.lightGray}; }
  .${MENTION_CLASS} { vertical-align: bottom; }
  .${HIDDEN_CLASS} { display: none !important; }`;

const quoteStyle = `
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

export const editorPage: OwnPage = {
  body: '<div id="editor" role="textbox" aria-multiline="true" autocapitalize="sentences" autocorrect="on"></div>',
  style: surfaceStyle + quoteStyle,
  script: editorScript,
};
