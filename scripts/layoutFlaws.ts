/**
 * Runs in the page: the texts in view that are cut, lie over one another or were never meant for people. An ellipsis
 * on a long title is often right, so these are hints for whoever looks at the picture, and fail nothing.
 */
export function layoutFlaws() {
  const flaws = new Set<string>();
  const seen: { text: string; box: DOMRect }[] = [];
  const ruler = document.createElement('canvas').getContext('2d');

  for (const element of document.querySelectorAll<HTMLElement>('div[dir], input, textarea')) {
    const input = element instanceof HTMLInputElement || element instanceof HTMLTextAreaElement ? element : undefined;
    // biome-ignore lint/performance/useDomNodeTextContent: only what is shown counts
    const text = (input ? input.value || input.placeholder : element.innerText).trim();
    const box = element.getBoundingClientRect();
    const inFront = document.elementFromPoint(box.left + Math.min(8, box.width / 2), box.top + box.height / 2);
    if (!/[\p{L}\d]/u.test(text) || !inFront || !element.parentElement?.parentElement?.contains(inFront)) continue;

    if (/\b(MSG|MVL)_|undefined|\bNaN\b|\bnull\b|Invalid Date|\[object|{{|&\w+;/.test(text)) flaws.add(`raw: ${text}`);
    if (input instanceof HTMLInputElement && !input.value && ruler) {
      const { font, paddingLeft, paddingRight } = getComputedStyle(input);
      ruler.font = font;
      const room = input.clientWidth - Number.parseFloat(paddingLeft) - Number.parseFloat(paddingRight);
      if (ruler.measureText(text).width > room) flaws.add(`cut: ${text}`);
    }
    if (input) continue;
    if (element.scrollWidth > element.clientWidth + 1 || element.scrollHeight > element.clientHeight + 4) {
      flaws.add(`cut: ${text}`);
    }
    if (box.right > innerWidth + 1) flaws.add(`past the edge: ${text}`);
    for (const other of seen) {
      const across = Math.min(box.right, other.box.right) - Math.max(box.left, other.box.left);
      const down = Math.min(box.bottom, other.box.bottom) - Math.max(box.top, other.box.top);
      if (across > 4 && down > 6) flaws.add(`overlap: ${other.text} / ${text}`);
    }
    seen.push({ text, box });
  }
  return [...flaws].map((flaw) => flaw.replace(/\s+/g, ' ').slice(0, 110));
}
