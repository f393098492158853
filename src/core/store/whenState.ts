import { getStore, type RootState } from './store';

/** Resolves as soon as the store's state meets the condition, which may be now. */
export function whenState(holds: (state: RootState) => boolean): Promise<void> {
  const store = getStore();
  return new Promise((resolve) => {
    const check = () => {
      if (!holds(store.getState())) return;
      stop();
      resolve();
    };
    const stop = store.subscribe(check);
    check();
  });
}
