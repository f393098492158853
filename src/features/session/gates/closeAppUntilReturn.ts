import { appState } from '@/platform/appState';
import { closeApp } from '@/platform/closeApp';

export function nextReturn(): Promise<void> {
  return new Promise((resolve) => {
    const stop = appState.subscribe((state) => {
      if (state !== 'active') return;
      stop();
      resolve();
    });
  });
}

/** Android may keep a closed app alive and show it again as it was left: then this resolves, to ask once more. */
export function closeAppUntilReturn(): Promise<void> {
  const returned = nextReturn();
  closeApp();
  return returned;
}
