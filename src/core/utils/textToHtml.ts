import { escapeHtml } from './escapeHtml';

// Anchors and tags are matched too, only to step over them: an address inside them is no text.
const MARKUP_OR_ADDRESS =
  /<a\s[^>]*>.*?<\/a>|<\/?[a-z][^<>]*>|\b((?:https?:\/\/|www\.)(?:(?!&[lg]t;|&nbsp;)[^\s<>"])+)/gi;

/** Leaves out the punctuation of the sentence around an address, but not a bracket that the address itself opens. */
function trimAddress(address: string): string {
  let unopened = address.split(')').length - address.split('(').length;
  let end = address.length;
  for (; end > 0; end--) {
    const last = address.charAt(end - 1);
    if (last === ')' && unopened > 0) unopened--;
    else if (!".,;:!?'»”".includes(last) || address.endsWith('&amp;', end)) break;
  }
  return address.slice(0, end);
}

/** Turns web addresses ("http://…", "https://…", "www.…") into links. It escapes nothing. */
export function transformLinks(text: string): string {
  return text.replace(MARKUP_OR_ADDRESS, (match, found?: string) => {
    const address = trimAddress(found ?? '');
    if (!/^(?:https?:\/\/|www\.)./i.test(address)) return match;
    const href = /^www/i.test(address) ? `http://${address}` : address;
    return `<a href="${href}">${address}</a>${match.slice(address.length)}`;
  });
}

/** Typed text as paragraphs and links. The only markup that survives is the server's mention element. */
export function textToHtml(text: string): string {
  const body = escapeHtml(text)
    .replace(/&lt;mencion&gt;(\d+)&lt;\/mencion&gt;/g, '<mencion>$1</mencion>')
    .replace(/\r\n|\n|\r/g, '<br>')
    .replace(/\s+/g, ' ')
    .trim()
    .replaceAll('<br><br>', '</p><p>')
    .replaceAll('<br>', '<br />\r\n');
  return transformLinks(
    `<p>${body}</p>`.replace('<p></p>', '').replaceAll('</p><p>', '</p>\r\n\r\n<p>').replaceAll('<p><br />', '<p>'),
  );
}
