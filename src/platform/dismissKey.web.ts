import type { OnDismissKey } from './dismissKey';

export const onDismissKey: OnDismissKey = (handler) => {
  const listener = (event: KeyboardEvent) => {
    // An open modal has the key for itself.
    if (event.key !== 'Escape' || event.defaultPrevented || document.querySelector('[aria-modal]')) return;
    if (handler()) event.preventDefault();
  };
  document.addEventListener('keydown', listener);
  return () => document.removeEventListener('keydown', listener);
};
