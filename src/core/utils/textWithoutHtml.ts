// An alias of ours: the package's index would bring a DOM, a serializer and their tables into the first load.
import { Parser } from 'htmlparser2/Parser';

const HIDDEN = new Set(['script', 'style', 'title']);
const BLOCK = /^(?:p|div|li|tr|h[1-6]|blockquote|pre|ul|ol|table|hr)$/;

/** The words of an HTML text, entities decoded, each block on a line of its own. */
export function getTextWithoutHTML(html: string | null | undefined): string {
  let text = '';
  let hidden = false;
  const atEdge = (tag: string) => {
    if (BLOCK.test(tag) && !/\n *$/.test(text)) text += '\n';
    else if (tag === 'td' || tag === 'th') text += ' ';
  };
  try {
    new Parser({
      onopentag(tag) {
        hidden = HIDDEN.has(tag);
        if (tag === 'br') text += '\n';
        else atEdge(tag);
      },
      onclosetag(tag) {
        hidden = false;
        atEdge(tag);
      },
      ontext(words) {
        if (!hidden) text += words.replace(/\s+/g, ' ');
      },
    }).end(html ?? '');
  } catch {
    return '';
  }
  return text
    .replace(/ +/g, ' ')
    .replace(/ ?\n ?/g, '\n')
    .trim();
}

/** For a plain text that may carry character entities. Whatever looks like a tag stays. */
export function decodeEntities(text: string | null | undefined): string {
  if (!text?.includes('&')) return text ?? '';
  let decoded = '';
  new Parser({
    ontext(words) {
      decoded += words;
    },
  }).end(text.replaceAll('<', '&lt;'));
  return decoded;
}

/**
 * The server's plain texts still have entities and "<br>". Line ends first: a "<br>" that somebody typed arrives as
 * entities, and must stay what it is.
 */
export const readPlainText = (textoPlano: string | null | undefined) =>
  decodeEntities(textoPlano?.replaceAll('<br>', '\n'));
