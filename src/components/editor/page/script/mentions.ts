import { MENTION_CLASS, MENTION_START, TRACKING_MARKER } from '../protocol';
import { caret, createElement, editor, exec, select, selection, textNodes } from './dom';

/** The text node of the caret, with its text up to there. */
function beforeCaret() {
  const range = caret();
  const node = range?.endContainer;
  return range && node instanceof Text ? { node, text: node.data.slice(0, range.endOffset) } : undefined;
}

/** Replaces a few characters, leaving the caret where the person has it. */
function replaceText(node: Text, start: number, end: number, text: string) {
  const range = caret();
  const behind = range?.collapsed && range.endContainer === node ? range.endOffset - end : -1;
  selection.setBaseAndExtent(node, start, node, end);
  exec(text ? 'insertText' : 'delete', text);
  const { focusNode, focusOffset } = selection;
  if (behind < 0 && range) select(range);
  else if (behind > 0 && focusNode instanceof Text) {
    selection.collapse(focusNode, Math.min(focusOffset + behind, focusNode.length));
  }
}

export function insertTrackingMarker() {
  const before = beforeCaret();
  const at = before?.text.lastIndexOf('@') ?? -1;
  if (before && at >= 0 && before.node.data[at + 1] !== TRACKING_MARKER) {
    replaceText(before.node, at, at + 1, MENTION_START);
  }
}

/** The mention that the caret stands in, if any: where it starts and ends. One blank may follow its letters. */
export function typedMention() {
  const before = beforeCaret();
  const start = before?.text.lastIndexOf(MENTION_START) ?? -1;
  if (!before || start < 0 || !/^\S*\s?$/.test(before.text.slice(start))) return undefined;
  return { node: before.node, start, end: before.text.length };
}

export function deleteTrackingMention(text: string) {
  const typed = typedMention();
  if (text !== TRACKING_MARKER && typed) {
    // The blank that ended the keyboard's word stays only where the mention would touch the word before it.
    const touches = /[^\s(]/.test(typed.node.data[typed.start - 1] ?? ' ');
    replaceText(typed.node, typed.start, typed.end, touches ? ' ' : '');
    return;
  }
  for (const node of textNodes()) {
    const start = node.data.lastIndexOf(MENTION_START);
    if (start < 0) continue;
    // The at sign and the marker are one sign to the browser, which selects both or neither.
    if (node.data.startsWith(text, start)) replaceText(node, start, start + text.length, '');
    else replaceText(node, start, start + MENTION_START.length, '@');
  }
}

/** Makes a backward deletion take the at sign with the marker: taking the marker alone would look like nothing. */
export function selectBareMention() {
  const typed = typedMention();
  if (typed && selection.isCollapsed && typed.end - typed.start === MENTION_START.length) {
    selection.setBaseAndExtent(typed.node, typed.start, typed.node, typed.end);
  }
}

const ruler = createElement('canvas').getContext('2d') as CanvasRenderingContext2D;

/**
 * In the page a mention is a picture of its name. The browser moves, joins and deletes a picture as one sign, whereas
 * it drops a span that cannot be edited when it makes a list, and loses the caret in it when it joins two lines.
 */
function mentionToken(name: string) {
  const { fontSize, lineHeight, caretColor } = getComputedStyle(editor);
  // A picture cannot use the page's own font; on a phone the two are the same.
  ruler.font = `${fontSize} sans-serif`;
  const { width, fontBoundingBoxAscent: ascent, fontBoundingBoxDescent: descent } = ruler.measureText(name);
  const baseline = Math.floor((Number.parseFloat(lineHeight) + ascent - descent) / 2);
  const text = Object.assign(createElement('span'), { textContent: name.replace(/\s/g, ' ') }).innerHTML;
  const drawing =
    `<svg xmlns="http://www.w3.org/2000/svg" width="${Math.ceil(width)}" height="${lineHeight}">` +
    `<text y="${baseline}" fill="${caretColor}" style='font: ${ruler.font}'>${text}</text></svg>`;
  const src = `data:image/svg+xml,${drawing.replace(/[%#]/g, encodeURIComponent)}`;
  return Object.assign(createElement('img'), { className: MENTION_CLASS, alt: name, src });
}

export function insertMentions(names: string[]) {
  if (names.length) exec('insertHTML', names.map((name) => `${mentionToken(name).outerHTML}&nbsp;`).join(''));
}

export function showMentions(content: DocumentFragment) {
  for (const mention of content.querySelectorAll(`span.${MENTION_CLASS}`)) {
    mention.replaceWith(mentionToken(mention.textContent));
  }
}

/** Gives each mention the exact markup by which it is found when the text is published. */
export function writeMentions(content: DocumentFragment) {
  for (const token of content.querySelectorAll<HTMLImageElement>(`img.${MENTION_CLASS}`)) {
    const mention = Object.assign(createElement('span'), { className: MENTION_CLASS, textContent: token.alt });
    mention.contentEditable = 'false';
    // The browser leaves the blanks beside a mention unbreakable; a row of mentions could not wrap.
    const { previousSibling: before, nextSibling: after } = token;
    if (before instanceof Text) before.data = before.data.replace(/(?<=\S)\u00a0$/, ' ');
    if (after instanceof Text && (after.length > 1 || after.nextSibling))
      after.data = after.data.replace(/^\u00a0(?!\s)/, ' ');
    token.replaceWith(mention);
  }
}
