import { HIDDEN_CLASS } from '../htmlVocabulary';
import { quoteStyle } from '../quoteStyle';

// The classes are those with which e-mail templates adapt themselves to a phone.
const STYLE = `
* { font-family: Roboto, "Helvetica Neue", "Helvetica", "Arial", sans-serif !important; }
body { margin: 0; font-size: 16px; overflow-wrap: break-word; }
[class*="${HIDDEN_CLASS}"] { display: none !important; }
img { max-width: 100% !important; object-fit: contain; }
img[width][height], img[style^="width"] { height: auto !important; }
@media (max-width: 640px) {
  .w_100 { width: 100% !important; }
  .d-block, .mob-show { display: block !important; }
  .dir_rtl { direction: rtl !important; }
  .mob-hide { display: none !important; }
  .t-center { text-align: center !important; margin: 0 auto; width: 100% !important; }
  .d-center { text-align: center !important; }
  .pd-l-r-20 { padding-left: 20px !important; padding-right: 20px !important; }
  .pd-t-20 { padding-top: 20px !important; }
  .pd-t-10 { padding-top: 10px; }
  table, tbody, tr, td { min-width: 100% !important; }
}
.textoActividad { position: relative; width: 90% !important; max-width: calc(100% - 40px); padding: 20px; }
.textoActividad table { width: 100% !important; max-width: 100% !important; }`;

/** The text loses its own importance marks, so that the page's fonts and widths win. */
export const contentPage = (text: string) =>
  `<style>${quoteStyle}${STYLE}</style><body><div class="textoActividad">${text.replaceAll('!important', '')}</div>`;
