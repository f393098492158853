/*
 * Times how a list behaves with all its entries and with the first twenty, inside a real page.
 * `compareWithShortList` mounts one React root, and its inner `use` clears it, opens the list,
 * types a search and ends the session scope. `timeUntil` does the timing by watching the DOM, and
 * the paired rounds become medians at the end. All uses share the document, so they must run one
 * after another.
 */
import type { ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { Providers } from '@/app/Providers';
import { endSessionScope } from '@/core/sessionScope';
import { sleep } from '@/core/utils/sleep';
import { type Figure, median } from './measure';

const FEW = 20;
/**
 * Uses of each size. The loop adds two rounds at a time, so this should be even for the count to
 * be exact.
 */
const ROUNDS = 10;
const FRAME = 1000 / 60;
/**
 * Taken off the search times of both sizes alike, so it cancels out in the differences that
 * `moreFrames` reports.
 */
const SEARCH_REST = 250;

type LongList<Entry> = {
  name: string;
  entries: Entry[];
  /** Opens the list, by itself or through `draw`. */
  open: (entries: Entry[], draw: (content: ReactNode) => void) => void;
  /** In the first row. */
  firstText: string;
  /** Finds some rows, but not the first. */
  search: string;
};

/** Milliseconds from the action until the page has what is awaited, laid out. */
export function timeUntil(action: () => void, isDone: () => boolean) {
  return new Promise<number>((resolve, reject) => {
    // Rejecting after the promise has resolved does nothing, so the timer can be left to run out.
    setTimeout(() => reject(new Error('The list never showed what was awaited')), 10_000);
    const began = performance.now();
    // The condition is tested only when the DOM changes. An action that changes nothing ends in
    // the timeout, even if the condition already holds.
    const observer = new MutationObserver(() => {
      if (!isDone()) return;
      observer.disconnect();
      // Asking for a rectangle forces the pending layout, which is thereby included in the time.
      document.body.getBoundingClientRect();
      resolve(performance.now() - began);
    });
    // Must come before the action, which may draw synchronously and would otherwise go unseen.
    observer.observe(document.body, { subtree: true, childList: true, attributes: true });
    action();
  });
}

/**
 * Inserts through the browser's editing command, so the field gets a real input event, which
 * assigning its value would not give.
 */
export function type(text: string) {
  document.querySelector<HTMLElement>('[role=searchbox]')?.focus();
  document.execCommand('insertText', false, text);
}

/** Opens and searches a list of all its entries and one of twenty, in turns. */
export async function compareWithShortList<Entry>({
  name,
  entries,
  open,
  firstText,
  search,
}: LongList<Entry>): Promise<Figure[]> {
  const root = createRoot(document.body.appendChild(document.createElement('div')));
  // `flushSync` has the DOM updated before `draw` returns, so the drawing falls within the
  // measured action.
  const draw = (content: ReactNode) => flushSync(() => root.render(<Providers>{content}</Providers>));
  const showsFirst = () => document.body.textContent.includes(firstText);

  async function use(listed: Entry[]) {
    draw(null);
    await sleep(100);
    const opening = await timeUntil(() => open(listed, draw), showsFirst);
    await sleep(300);
    // The first timer has to be watching before the second one types: it takes the first change of
    // the page, while the second waits until the first row is gone.
    const [key, found] = await Promise.all([
      timeUntil(
        () => {},
        () => true,
      ),
      timeUntil(
        () => type(search),
        () => !showsFirst(),
      ),
    ]);
    endSessionScope('signOut');
    return { opening, key, found: found - SEARCH_REST };
  }

  const rounds: Record<'few' | 'many', Awaited<ReturnType<typeof use>>>[] = [];
  const few = entries.slice(0, FEW);
  // Each goes first as often as the other: a list pays for clearing away the one before it.
  for (let round = 0; round < ROUNDS; round += 2) {
    // The properties are evaluated in the order written, and that order decides which size goes
    // first.
    rounds.push({ few: await use(few), many: await use(entries) });
    rounds.push({ many: await use(entries), few: await use(few) });
  }

  const against = `${entries.length} against ${FEW}`;
  // Dividing within each round before taking the median lets a slow spell that hit both sizes
  // cancel out.
  const ratio = median(rounds.map(({ few, many }) => many.opening / few.opening));
  const moreFrames = (step: 'opening' | 'key' | 'found') =>
    median(rounds.map(({ few, many }) => many[step] - few[step])) / FRAME;
  return [
    {
      name: `${name}: first rows of ${entries.length}`,
      value: median(rounds.map(({ many }) => many.opening)),
      unit: 'ms',
    },
    { name: `${name}: first rows, ${against}`, value: ratio, unit: '×' },
    { name: `${name}: frames more to the first rows`, value: moreFrames('opening'), unit: '', goal: 2 },
    { name: `${name}: frames more to show a typed text`, value: moreFrames('key'), unit: '', goal: 1 },
    { name: `${name}: frames more to the search's answer`, value: moreFrames('found'), unit: '', goal: 4 },
  ];
}
