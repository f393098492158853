import { decodeEntities, getTextWithoutHTML } from '@/core/utils/textWithoutHtml';

/** Mentions and pictures come back in another form than they are sent in. */
const REWRITTEN =
  /<mencion>.*?<\/mencion>|<imagen-quelva.*?<\/imagen-quelva>|<a\s[^>]*mencionQuelva[^>]*>.*?<\/a>|<img[^>]*>/gis;

/** Somebody may have typed what looks like a tag or an entity, and the server may send that as entities or as it is. */
function wordsOf(html = ''): string {
  const decoded = decodeEntities(html);
  if (decoded !== html) return wordsOf(decoded);
  return getTextWithoutHTML(html.replace(REWRITTEN, '')).replace(/\s/g, '');
}

/** Whether two texts say the same, however the server rewrites them. */
export const sameWords = (sent: string | undefined, held: string | undefined) => wordsOf(sent) === wordsOf(held);
