import { StyleSheet, View } from 'react-native';
import { resetTo } from '@/core/navigation/navigation';
import { useLandingLinks } from '@/features/links/useLandingLinks';
import { SecurityBiometricModal } from '@/features/session/gates/SecurityBiometricModal';
import { DockWithAccounts } from './DockWithAccounts';
import { DropdownAlertError } from './DropdownAlertError';
import { NetworkStatus } from './NetworkStatus';
import { SocketConnection } from './SocketConnection';
import { StackNavigator } from './StackNavigator';
import { useAppWatches } from './useAppWatches';

/** The login screen, finding somebody still signed in, does the signing out. */
function handleLogout() {
  setTimeout(() => resetTo('login'), 250);
}

/** The shell: everything that lives as long as the app's window and belongs to no screen. */
export function NavigationView() {
  useAppWatches();
  useLandingLinks();
  return (
    <View style={styles.window}>
      <SocketConnection />
      <DropdownAlertError handleLogout={handleLogout} />
      <DockWithAccounts>
        <NetworkStatus />
        <StackNavigator />
      </DockWithAccounts>
      <SecurityBiometricModal />
    </View>
  );
}

const styles = StyleSheet.create({ window: { flex: 1 } });
