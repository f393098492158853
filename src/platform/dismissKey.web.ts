import type { OnDismissKey } from './dismissKey';

/** The newest has the first turn, as on the phone. */
let handlers: (() => boolean)[] = [];
let leave = () => {};

// An open modal has the key for itself, and closes when it goes up. What the key opens must not be there by then.
const onKeyDown = (event: KeyboardEvent) => {
  if (event.key !== 'Escape' || event.repeat || event.isComposing || document.querySelector('[aria-modal]')) return;
  window.addEventListener('keyup', () => handlers.some((handle) => handle()) || leave(), { once: true });
};
// A text field keeps the key from bubbling.
window.addEventListener('keydown', onKeyDown, true);

export const onDismissKey: OnDismissKey = (handler) => {
  handlers = [handler, ...handlers];
  return () => {
    handlers = handlers.filter((other) => other !== handler);
  };
};

/** `goBack` runs when nobody has used the key. */
export function leaveByKey(goBack: () => void) {
  leave = goBack;
}
