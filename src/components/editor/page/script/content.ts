import { createElement, editor, parse } from './dom';
import { showMentions, writeMentions } from './mentions';
import { showLocalPictures, tidyPictures } from './pictures';

const BLOCKS = ':scope > :is(ul, ol, p, div)';

// Called through the prototype, as a form's fields hide the members whose names they bear.
const { getAttribute, getAttributeNames, removeAttribute } = Element.prototype;

/** The page's policy keeps all of this from acting here; dropping it keeps it out of what the person publishes. */
function disarm(content: DocumentFragment) {
  for (const element of content.querySelectorAll('meta, base, link, script')) element.remove();
  for (const element of content.querySelectorAll('*')) {
    for (const name of getAttributeNames.call(element)) {
      const isScriptAddress =
        /(href|src|action)$/.test(name) &&
        /^javascript:/i.test(getAttribute.call(element, name)?.replace(/\s/g, '') ?? '');
      if (/^(on|autofocus$|srcdoc$)/.test(name) || isScriptAddress) removeAttribute.call(element, name);
    }
  }
}

export function isEmpty() {
  const isBare = editor.childNodes.length <= 1 && !editor.querySelector(':not(p, div, br, b, i, u, strike, span)');
  return isBare && !editor.textContent && editor.querySelectorAll('br').length <= 1;
}

export function loadContent(html: string) {
  const { content } = parse(html || '<p><br></p>');
  disarm(content);
  showMentions(content);
  showLocalPictures(content);
  editor.replaceChildren(content);
}

/** The browser leaves a new list inside its paragraph, which HTML cannot express: read again, it gains empty lines. */
function liftBlocks(content: DocumentFragment) {
  for (const paragraph of [...content.querySelectorAll('p')].reverse()) {
    if (!paragraph.querySelector(BLOCKS)) continue;
    if (!paragraph.hasAttributes()) paragraph.replaceWith(...paragraph.childNodes);
    else {
      const block = content.ownerDocument.createElement('div');
      for (const attribute of paragraph.attributes) block.setAttributeNode(attribute.cloneNode() as Attr);
      block.append(...paragraph.childNodes);
      paragraph.replaceWith(block);
    }
  }
}

/** The content as HTML. It is tidied in a copy, as touching the text itself would spoil undoing and composing. */
export function readContent(): string {
  if (isEmpty()) return '';
  const copy = createElement('template');
  copy.content.append(...copy.content.ownerDocument.importNode(editor, true).childNodes);
  liftBlocks(copy.content);
  writeMentions(copy.content);
  tidyPictures(copy.content);
  return copy.innerHTML;
}
