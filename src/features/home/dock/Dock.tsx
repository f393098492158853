import { type ReactNode, useState } from 'react';
import { Drawer } from '@/components/ui/drawer/Drawer';
import { ErrorBoundary } from '@/components/ui/screen/ErrorBoundary';
import { useInsets } from '@/components/ui/screen/useInsets';
import { closeDrawer } from '@/core/navigation/drawer';
import { getStackRoutes } from '@/core/navigation/navigation';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { DockContent } from './DockContent';
import type { LongPressAction } from './DockContentItem';
import { useAppIconBadge } from './useAppIconBadge';

export const DOCK_WIDTH = 55;

/** The main menu. It stands beside the home tab, and over any other screen whose header button has called it. */
export function Dock({ children, longPressAction }: { children: ReactNode; longPressAction?: LongPressAction }) {
  const dispatch = useAppDispatch();
  const route = useAppSelector((state) => state.router.routeName);
  const flagged = useAppSelector((state) => state.drawer.open);
  const signedIn = useAppSelector((state) => !!state.user.user);
  const { left } = useInsets();
  useAppIconBadge();

  const atHome = route === 'home' || route === 'homeTab';
  // Splash, login and the initial assistant stand on no home.
  const inside = signedIn && getStackRoutes()[0]?.name === 'home';

  // The flag stays up for a moment after the home is left, which must not shade the arriving screen.
  const [leftOver, setLeftOver] = useState(false);
  const stillLeftOver = flagged && (atHome || leftOver);
  if (leftOver !== stillLeftOver) setLeftOver(stillLeftOver);
  const called = flagged && !atHome && !leftOver;

  return (
    <Drawer
      side="left"
      width={DOCK_WIDTH + left}
      open={inside && (atHome || flagged)}
      onClose={called ? () => dispatch(closeDrawer()) : undefined}
      panel={
        inside && (
          <ErrorBoundary resetKey={route}>
            <DockContent
              currentRoute={route}
              atHome={atHome}
              leaving={!atHome && !called}
              longPressAction={longPressAction}
            />
          </ErrorBoundary>
        )
      }
    >
      {children}
    </Drawer>
  );
}
