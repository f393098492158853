import type { OnDismissKey } from './dismissKey';

/** An open modal has the key for itself. */
export const isUnusedEscape = (event: KeyboardEvent) =>
  event.key === 'Escape' && !event.defaultPrevented && !document.querySelector('[aria-modal]');

export const onDismissKey: OnDismissKey = (handler) => {
  const listener = (event: KeyboardEvent) => {
    if (isUnusedEscape(event) && handler()) event.preventDefault();
  };
  document.addEventListener('keydown', listener);
  return () => document.removeEventListener('keydown', listener);
};
