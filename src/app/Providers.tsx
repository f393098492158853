/*
 * Wraps the app in what its screens rely on: gestures, the store, safe areas and a way to open
 * links. `OverlayHost` stands beside the children but inside the same providers, so overlays reach
 * the store and the link opener too. Font loading starts on import and is not awaited, so the
 * first render may come before the fonts.
 */
import type { ReactNode } from 'react';
import { StatusBar, StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { LinkOpener } from '@/components/editor/html/LinkOpener';
import { iconFontFiles } from '@/components/ui/icons/fontFiles';
import { OverlayHost } from '@/components/ui/overlays/OverlayHost';
import { getStore } from '@/core/store/store';
import { openLink } from '@/features/links/openLink';
import { loadFonts } from '@/platform/fonts';

// This file runs when the first window opens, so a process that only shows a notice loads no font.
void loadFonts(iconFontFiles);

/**
 * Asks for the store when a link is opened, not when this module loads.
 */
const open = (address: string, setBusy: (busy: boolean) => void) => getStore().dispatch(openLink(address, setBusy));

export function Providers({ children }: { children: ReactNode }) {
  return (
    <GestureHandlerRootView style={styles.window}>
      <Provider store={getStore()}>
        <SafeAreaProvider>
          <StatusBar barStyle="dark-content" />
          <LinkOpener value={open}>
            {children}
            <OverlayHost />
          </LinkOpener>
        </SafeAreaProvider>
      </Provider>
    </GestureHandlerRootView>
  );
}

const styles = StyleSheet.create({ window: { flex: 1 } });
