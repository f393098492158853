import { type Document, type Element, isDomElement, isDomText, type Node } from '@native-html/render';

/** Far beyond the nested tables of an e-mail, and far below what overflows the stack. */
const DEEPEST = 100;

/** Android ends the app when a text has the size 0, which e-mail templates give to their spacers. */
const withoutZeroSizes = (style: string) =>
  style.replace(/(?<=^|;)\s*font(?:-?size)?\s*:([^;]*)/gi, (declaration, value: string) =>
    value.split(/\s+/).some((word) => Number.parseFloat(word) < 0.001) ? 'font-size:1px' : declaration,
  );

/** React Native's colour pattern takes minutes over a long number or a long run of blanks. */
const withoutLongRuns = (style: string) => style.replace(/\s+/g, ' ').replace(/(\d{9})\d+/g, '$1');

const isBlank = (node: Node): boolean =>
  isDomElement(node)
    ? node.name !== 'img' && node.name !== 'hr' && node.children.every(isBlank)
    : !isDomText(node) || !node.data.trim();

/** Cells share a row's width evenly, so an e-mail's gutters would take most of it. More rows than one need their columns. */
function dropGutters(table: Element) {
  const parts = table.children.filter(isDomElement);
  const rows = parts.flatMap((part) => (part.name === 'tr' ? part : part.children.filter(isDomElement)));
  const [row, ...more] = rows.filter(({ name }) => name === 'tr');
  if (row && more.length === 0) row.children = row.children.filter((cell) => !isBlank(cell));
}

function tame(element: Element) {
  const { attribs } = element;
  // An address that was taken for a tag is never closed: dropped as unknown, it would take what follows with it.
  // Word processors put names and places in elements of their own, such as <st1:place>.
  if (/@|^(o:p$|st\d+:)/.test(element.name)) element.name = 'span';
  if (attribs.style) attribs.style = withoutZeroSizes(withoutLongRuns(attribs.style));
  // Counting in letters up to infinity never ends.
  if (attribs.start && !/^\s*-?\d{1,6}\s*$/.test(attribs.start)) attribs.start = '1';
}

/** Keeps the texts, line breaks and pictures inside an element, and drops the elements around them. */
function flatten(element: Element) {
  const waiting: Node[] = [...element.children].reverse();
  element.children = [];
  for (let node = waiting.pop(); node; node = waiting.pop()) {
    if (!isDomElement(node) || node.children.length === 0) {
      element.children.push(Object.assign(node as Element, { parent: element }));
    } else if (node.name !== 'style' && node.name !== 'script') {
      for (const child of [...node.children].reverse()) waiting.push(child);
    }
  }
}

/** Takes out of anybody's text what would crash or hang the renderer, and with it the app of all who read it. */
export function tameDocument(parent: Document | Element, depth = 1) {
  for (const element of parent.children.filter(isDomElement)) {
    tame(element);
    if (depth === DEEPEST) flatten(element);
    tameDocument(element, depth + 1);
    if (element.name === 'table') dropGutters(element);
  }
}
