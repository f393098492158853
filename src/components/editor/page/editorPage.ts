/*
 * Puts together the page that the editor's frame shows, from one text box, its style and its
 * script. Colours come from the app's theme, and class names and fonts from modules shared with
 * other code. The page starts without content, which reaches it later by command.
 */
import { AppColors } from '@/components/ui/theme';
import type { OwnPage } from '@/platform/frame/documents';
import { HIDDEN_CLASS, MENTION_CLASS } from '../htmlVocabulary';
import { FONTS, quoteStyle } from '../quoteStyle';
import { editorScript } from './editorScript.generated';

/** The room around the text. */
export const EDITOR_PADDING = { horizontal: 20, vertical: 10 };

/**
 * The minimum height includes the padding, so a short text fills the view without scrolling and a
 * tap below it still hits the box. The placeholder lies outside the flow and lets touches through.
 * A waiting picture keeps its set height for its grey box; afterwards the automatic height
 * overrides the inline one, hence `!important`.
 */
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

export const editorPage: OwnPage = {
  body: '<div id="editor" role="textbox" aria-multiline="true" autocapitalize="sentences" autocorrect="on"></div>',
  style: surfaceStyle + quoteStyle,
  script: editorScript,
};
