import type { GuardHeldPointer, KeepDrags, PressOf, SwallowClick } from './pointer';

export const pressOf: PressOf = ({ timeStamp, nativeEvent }) => {
  // A browser counts the clicks of a mouse that belong together, but not everywhere the taps of a finger. A responder
  // never learns the count.
  const { detail = 2, pointerType } = nativeEvent as unknown as Partial<PointerEvent>;
  return { at: timeStamp, mayRepeat: detail > 1 || pointerType === 'touch' };
};

export const swallowClick: SwallowClick = () => {
  const done = new AbortController();
  const options = { capture: true, signal: done.signal };
  const swallow = (event: Event) => {
    event.stopPropagation();
    event.preventDefault();
    done.abort();
  };
  window.addEventListener('click', swallow, options);
  // Not every drag ends in a click, and the next true one must get through.
  for (const next of ['pointerdown', 'keydown']) window.addEventListener(next, () => done.abort(), options);
  setTimeout(() => done.abort(), 300);
};

export const guardHeldPointer: GuardHeldPointer = (isHeld) => {
  const done = new AbortController();
  // The browser lets a touch be kept from scrolling only by a listener that was there before the finger came down.
  for (const type of ['touchmove', 'contextmenu', 'dragstart']) {
    window.addEventListener(type, (event) => isHeld() && event.cancelable && event.preventDefault(), {
      passive: false,
      signal: done.signal,
    });
  }
  return () => done.abort();
};

export const keepDrags: KeepDrags = (view) => {
  // A row or a page that can be swiped listens for this event alone.
  const keep = (event: Event) => event.stopPropagation();
  const element = view as unknown as HTMLElement | null;
  element?.addEventListener('pointerdown', keep);
  return () => element?.removeEventListener('pointerdown', keep);
};
