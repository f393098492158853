import clip from 'text-clipper';
import { ANCHOR, removeEmptyHTMLTags } from './text/html';

const MAX_CHARACTERS = 150;
const MAX_LINES = 3;

export function clipHtml(html: string, characters: number, maxLines?: number): string {
  try {
    return clip(html, characters, { html: true, maxLines, stripTags: ['svg'] });
  } catch {
    return clip(html, characters, { maxLines });
  }
}

function visibleLength(html: string): number {
  return html.replace(ANCHOR, '$1').replace(/<[^>]*>?|[ »«>]|\u200c/g, '').length;
}

export function getAbstractActivity(html: string): { abstractText: string; showReadMore: boolean } {
  const abstractText = clipHtml(html.replaceAll('</br>', '<br>'), MAX_CHARACTERS, MAX_LINES);
  // The clipper's own mark is no text: counted, it would hide the control when just one character was cut.
  const mark = abstractText.split('…').length > html.split('…').length ? 1 : 0;
  return { abstractText, showReadMore: visibleLength(html) > visibleLength(abstractText) - mark };
}

/** The text of an activity, a comment or a message as its card needs it: whole, and clipped. */
export function prepareTextQuelva(html: string | null | undefined) {
  const textoApps = removeEmptyHTMLTags(html ?? '');
  return { textoApps, ...getAbstractActivity(textoApps) };
}
