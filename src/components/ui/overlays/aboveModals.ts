import { getStackRoutes } from '@/core/navigation/navigation';
import { liveList } from './liveList';

type Close = () => void;

/** How to close the modals that are open and would cover a screen, bottom first. */
export const coveringModals = liveList<Close>();

/** For a link or a notice that was pressed. The modals that would cover what it opens close. */
export async function aboveModals(open: () => unknown) {
  const covering = coveringModals.get();
  const before = getStackRoutes().at(-1);
  await open();
  const after = getStackRoutes().at(-1);
  // The screen on top may be the one that was asked for, and only take new parameters.
  if (after?.key === before?.key && after?.params === before?.params) return;
  for (const close of [...covering].reverse()) if (coveringModals.get().includes(close)) close();
}
