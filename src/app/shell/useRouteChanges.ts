import { useRef } from 'react';
import { closeDrawer, openDrawer } from '@/home/actions';
import { resetDesencryptNetPassword } from '@/nets/passwords';
import { getNavigation } from '../navigation/navigation';
import { setRoute } from '../navigation/routerSlice';
import { useAppDispatch } from '../store/hooks';
import { getStore } from '../store/store';
import { sendLogScreenView } from '../utils/AnalyticsUtils';
import { sleep } from '../utils/sleep';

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
    if (name !== lastSeen.current?.name || params?.title !== lastSeen.current.params?.title) {
      dispatch(setRoute({ route: name, params }));
      sendLogScreenView(name);
    }
    lastSeen.current = route;

    // A dock that the person calls during the wait stays.
    const dockWasOpen = getStore().getState().drawer.open;
    await sleep(DOCK_DELAY_MS);
    if (name === 'home' || name === 'homeTab') {
      if (lastSeen.current.name === name) dispatch(openDrawer());
      dispatch(resetDesencryptNetPassword());
    } else if (dockWasOpen) {
      dispatch(closeDrawer());
    }
  };
}
