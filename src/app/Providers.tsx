import type { ReactNode } from 'react';
import { StatusBar, StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { OverlayHost } from '@/components/ui/overlays/OverlayHost';
import { QuelvaBottomSheetProvider } from '@/components/ui/sheet/QuelvaBottomSheetProvider';
import { getStore } from './store/store';

export function Providers({ children }: { children: ReactNode }) {
  return (
    <GestureHandlerRootView style={styles.window}>
      <Provider store={getStore()}>
        <SafeAreaProvider>
          <StatusBar barStyle="dark-content" />
          <QuelvaBottomSheetProvider>
            {children}
            <OverlayHost />
          </QuelvaBottomSheetProvider>
        </SafeAreaProvider>
      </Provider>
    </GestureHandlerRootView>
  );
}

const styles = StyleSheet.create({ window: { flex: 1 } });
