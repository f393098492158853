/**
 * Runs in the page: the texts and buttons that are cut, covered, out of reach or never meant for people. An ellipsis on
 * a long title is often right, so what is `cut` is a hint for whoever looks at the picture; all else is a fault.
 */
export function layoutFlaws() {
  const flaws = new Set<string>();
  const seen: { text: string; box: ReturnType<typeof reachOf> }[] = [];
  const ruler = document.createElement('canvas').getContext('2d');
  // biome-ignore lint/performance/useDomNodeTextContent: only what is shown counts
  const nameOf = (element: HTMLElement) => (element.ariaLabel || element.innerText).trim();

  /** The part of it that its frames let show, whether a scroll can show the rest, and whether nothing can. */
  function reachOf(element: HTMLElement) {
    const box = element.getBoundingClientRect();
    let { left, top, right, bottom } = box;
    let [scrollsX, scrollsY, lost] = [false, false, false];
    for (let frame = element.parentElement; frame; frame = frame.parentElement) {
      const { overflowX, overflowY } = getComputedStyle(frame);
      const edge = frame.getBoundingClientRect();
      if (overflowX !== 'visible') [left, right] = [Math.max(left, edge.left), Math.min(right, edge.right)];
      if (overflowY !== 'visible') [top, bottom] = [Math.max(top, edge.top), Math.min(bottom, edge.bottom)];
      scrollsX ||= /auto|scroll/.test(overflowX);
      scrollsY ||= /auto|scroll/.test(overflowY);
      lost ||= !scrollsX && (left > box.left + 2 || right < box.right - 2);
      lost ||= !scrollsY && (top > box.top + 2 || bottom < box.bottom - 2);
    }
    return { left, top, right, bottom, scrollsY, lost };
  }

  for (const element of document.querySelectorAll<HTMLElement>('div[dir], [role=button], button')) {
    const { width, height, left, top } = element.getBoundingClientRect();
    const name = nameOf(element);
    if (!name || !width || !height || element.closest('[aria-hidden=true]')) continue;
    const { scrollsY, lost } = reachOf(element);
    if (lost) flaws.add(`out of reach: ${name}`);
    const inFront = document.elementFromPoint(left + width / 2, top + height / 2);
    // A menu or a dialog covers the whole window, and is meant to.
    const isOverlay = (inFront?.clientHeight ?? 0) >= innerHeight || inFront?.closest('[role$=dialog]');
    if (inFront && !isOverlay && !scrollsY && !element.contains(inFront) && !inFront.contains(element)) {
      flaws.add(`covered: ${name}`);
    }
  }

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
    const shown = reachOf(element);
    for (const other of seen) {
      const across = Math.min(shown.right, other.box.right) - Math.max(shown.left, other.box.left);
      const down = Math.min(shown.bottom, other.box.bottom) - Math.max(shown.top, other.box.top);
      if (across > 4 && down > 6) flaws.add(`overlap: ${other.text} / ${text}`);
    }
    seen.push({ text, box: shown });
  }
  return [...flaws].map((flaw) => flaw.replace(/\s+/g, ' ').slice(0, 110));
}
