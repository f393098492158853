import { useCallback, useRef, useState } from 'react';
import { closeDrawer } from '@/core/navigation/drawer';
import { getStackRoutes, push, replace } from '@/core/navigation/navigation';
import { sessionTimeout } from '@/core/sessionScope';
import { useAppDispatch } from '@/core/store/hooks';
import { openPhoneApp } from '@/features/contacts/openPhoneApp';
import { netsList } from '@/features/nets/actions/nets';
import { organizationPersons } from '@/features/people/actions/users';
import type { DockElement, DockId } from './dockElements';

const BURST_MS = 250;
const CLOSING_MS = 500;

const topRoute = () => getStackRoutes().at(-1);

/** One press is on its way at a time, the latest. `chosen` lets its element show at once that it was heard. */
export function useDockPress() {
  const dispatch = useAppDispatch();
  const [chosen, setChosen] = useState<DockId>();
  const cancel = useRef<() => void>(undefined);

  const press = useCallback(
    ({ id, route }: DockElement) => {
      const from = topRoute();
      const open = () => {
        setChosen(undefined);
        if (!route) return void openPhoneApp();
        // The person has gone elsewhere meanwhile: that screen is not ours to replace.
        if (topRoute()?.key !== from?.key || from?.name === route) return;
        // Screens opened from the dock don't pile up.
        (from?.name === 'home' ? push : replace)(route);
      };
      cancel.current?.();
      setChosen(id);
      if (route === 'organization' && from?.name !== route) dispatch(organizationPersons.prefetch());
      if (route === 'nets' && from?.name !== route) dispatch(netsList.prefetch());
      cancel.current = sessionTimeout(() => {
        if (!route) return open();
        dispatch(closeDrawer());
        cancel.current = sessionTimeout(open, CLOSING_MS);
      }, BURST_MS);
    },
    [dispatch],
  );

  return { chosen, press };
}
