import { StyleSheet, View } from 'react-native';
import { resetTo } from '@/core/navigation/navigation';
import { useAppSelector } from '@/core/store/hooks';
import { useLandingLinks } from '@/features/links/useLandingLinks';
import { isOnSplash } from '@/features/session/gates/gateState';
import { SecurityBiometricModal } from '@/features/session/gates/SecurityBiometricModal';
import { DockWithAccounts } from './DockWithAccounts';
import { DropdownAlertError } from './DropdownAlertError';
import { useRest } from './loadRest';
import { NetworkStatus } from './NetworkStatus';
import { SocketConnection } from './SocketConnection';
import { StackNavigator } from './StackNavigator';
import { useAppWatches } from './useAppWatches';

/** The login screen, finding somebody still signed in, does the signing out. */
function handleLogout() {
  setTimeout(() => resetTo('login'), 250);
}

function RestOverlays() {
  const rest = useRest();
  return rest && <rest.Overlays />;
}

/** The shell: everything that lives as long as the app's window and belongs to no screen. */
export function NavigationView() {
  useAppWatches();
  useLandingLinks();
  const onSplash = useAppSelector(isOnSplash);
  return (
    <View style={styles.window}>
      <SocketConnection />
      <DropdownAlertError handleLogout={handleLogout} />
      <DockWithAccounts>
        <NetworkStatus />
        <StackNavigator />
      </DockWithAccounts>
      {!onSplash && <RestOverlays />}
      <SecurityBiometricModal />
    </View>
  );
}

const styles = StyleSheet.create({ window: { flex: 1 } });
