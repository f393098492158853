/*
 * Compares the current route with the last one seen on every navigation change, then updates the
 * router slice and analytics at once and the dock after a short wait. The ref with the last route
 * is shared by overlapping calls, which is how a call notices that the person has moved on.
 */
import { useRef } from 'react';
import { closeDrawer, openDrawer } from '@/core/navigation/drawer';
import { getNavigation } from '@/core/navigation/navigation';
import { setRoute } from '@/core/navigation/routerSlice';
import { useAppDispatch } from '@/core/store/hooks';
import { getStore } from '@/core/store/store';
import { sendLogScreenView } from '@/core/utils/AnalyticsUtils';
import { sleep } from '@/core/utils/sleep';
import { resetDesencryptNetPassword } from '@/features/nets/passwords';

type SeenRoute = { name: string; params?: { title?: unknown } };

const DOCK_DELAY_MS = 250;

/** Gives the listener that keeps the router slice, analytics and the dock in step with the stack. */
export function useRouteChanges() {
  const dispatch = useAppDispatch();
  const lastSeen = useRef<SeenRoute>(undefined);

  return async () => {
    const route = getNavigation()?.getCurrentRoute() as SeenRoute | undefined;
    if (!route) return;
    const { name, params } = route;
    const last = lastSeen.current;
    // Params are compared by reference, the title by value: new params with an unchanged title
    // update the slice but log no second view.
    if (name !== last?.name || params !== last.params) dispatch(setRoute({ route: name, params }));
    if (name !== last?.name || params?.title !== last.params?.title) sendLogScreenView(name);
    lastSeen.current = route;

    // A dock that the person calls during the wait stays.
    const dockWasOpen = getStore().getState().drawer.open;
    await sleep(DOCK_DELAY_MS);
    if (name === 'home' || name === 'homeTab') {
      // Going from home to a chat within 250 ms makes the names differ, so the dock stays shut
      // over the chat.
      if (lastSeen.current.name === name) dispatch(openDrawer());
      dispatch(resetDesencryptNetPassword());
    } else if (dockWasOpen) {
      dispatch(closeDrawer());
    }
  };
}
