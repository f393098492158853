/*
 * Lays out the app's window: the screens and the network status inside the dock, with the socket,
 * the telling of failures and the biometric gate beside it. What comes from loadRest is waited for
 * in two ways: the overlays appear once it is in, and a long press awaits it before dispatching.
 */
import { useCallback } from 'react';
import { StyleSheet, View } from 'react-native';
import { resetTo } from '@/core/navigation/navigation';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { Dock } from '@/features/home/dock/Dock';
import type { LongPressAction } from '@/features/home/dock/DockContentItem';
import { useLandingLinks } from '@/features/links/useLandingLinks';
import { isOnSplash } from '@/features/session/gates/gateState';
import { SecurityBiometricModal } from '@/features/session/gates/SecurityBiometricModal';
import { DropdownAlertError } from './DropdownAlertError';
import { loadRest, useRest } from './loadRest';
import { NetworkStatus } from './NetworkStatus';
import { SocketConnection } from './SocketConnection';
import { StackNavigator } from './StackNavigator';
import { useAppWatches } from './useAppWatches';

/** The login screen, finding somebody still signed in, does the signing out. */
function handleLogout() {
  // The delay lets the caller ask for its alert before the screens are reset. Being outside the
  // component, the function stays the same between renders; a new one each time would rerun the
  // effect in DropdownAlertError and repeat its toast.
  setTimeout(() => resetTo('login'), 250);
}

function RestOverlays() {
  // Asked for here and not in the shell, so its arrival redraws only the overlays.
  const rest = useRest();
  return rest && <rest.Overlays />;
}

/** The shell: everything that lives as long as the app's window and belongs to no screen. */
export function NavigationView() {
  useAppWatches();
  useLandingLinks();
  const dispatch = useAppDispatch();
  const chooseAccount = useCallback<LongPressAction>(
    async (position) => dispatch((await loadRest()).chooseAccount(position)),
    [dispatch],
  );
  // The overlays are unmounted on the splash, while the biometric gate stays mounted.
  const onSplash = useAppSelector(isOnSplash);
  return (
    <View style={styles.window}>
      <SocketConnection />
      <DropdownAlertError handleLogout={handleLogout} />
      <Dock longPressAction={chooseAccount}>
        <NetworkStatus />
        <StackNavigator />
      </Dock>
      {!onSplash && <RestOverlays />}
      <SecurityBiometricModal />
    </View>
  );
}

const styles = StyleSheet.create({ window: { flex: 1 } });
