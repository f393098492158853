import type { PageHost } from '@/platform/frame/documents';
import type { PageCommand, PageEvent } from '../protocol';

declare const host: PageHost<PageCommand, PageEvent>;

export const app = host;

// Taken before any content is loaded: an element named "execCommand" would hide the document's own member.
const execCommand = document.execCommand.bind(document);
export const queryCommandState = document.queryCommandState.bind(document);
export const createElement: Document['createElement'] = document.createElement.bind(document);
const createTreeWalker = document.createTreeWalker.bind(document);

export const editor = document.getElementById('editor') as HTMLElement;
export const selection = getSelection() as Selection;

/** Every edit goes through the browser's own commands, so that it can be undone. */
export const exec = (command: string, value?: string) => execCommand(command, false, value);

let lastCaret: Range | undefined;

/** The selection while it lies in the text, else the place where it last did. */
export function caret(): Range | undefined {
  const range = selection.rangeCount ? selection.getRangeAt(0) : undefined;
  if (range && editor.contains(range.commonAncestorContainer)) lastCaret = range.cloneRange();
  return lastCaret;
}

export function select(range: Range) {
  selection.setBaseAndExtent(range.startContainer, range.startOffset, range.endContainer, range.endOffset);
}

export function focus() {
  const range = caret();
  editor.focus({ preventScroll: true });
  if (!range) {
    selection.collapse(editor, editor.childNodes.length);
    selection.modify('move', 'forward', 'documentboundary');
  } else if (range.compareBoundaryPoints(Range.END_TO_END, caret() ?? range) !== 0) select(range);
}

export function revealCaret() {
  const range = caret();
  if (!range) return;
  const { endContainer, endOffset } = range;
  const near = endContainer.childNodes[Math.max(0, endOffset - 1)] ?? endContainer;
  const box = range.getClientRects()[0] ?? (near instanceof Element ? near.getBoundingClientRect() : undefined);
  const hidden = box ? box.bottom + 16 - innerHeight : 0;
  if (hidden > 0) scrollBy(0, hidden);
}

export function textNodes(): Text[] {
  const walker = createTreeWalker(editor, NodeFilter.SHOW_TEXT);
  const nodes: Text[] = [];
  while (walker.nextNode()) nodes.push(walker.currentNode as Text);
  return nodes;
}

/** Parsed in a template, HTML loads nothing and runs nothing. */
export function parse(html: string): HTMLTemplateElement {
  const template = createElement('template');
  template.innerHTML = html;
  return template;
}
