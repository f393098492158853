import { getStackRoutes } from '@/core/navigation/navigation';
import { liveList } from './liveList';

type Close = () => void;

/** How to close the full-screen modals that are open, bottom first. */
export const fullScreenModals = liveList<Close>();

const topScreen = () => getStackRoutes().at(-1)?.key;

/** For a link or a notice that was pressed. The modals that would cover the screen that it opens close. */
export async function aboveModals(open: () => unknown) {
  const covering = fullScreenModals.get();
  const before = topScreen();
  await open();
  if (topScreen() === before) return;
  for (const close of [...covering].reverse()) if (fullScreenModals.get().includes(close)) close();
}
