/*
 * Gives a gallery section a working navigator, with the app's own screens, options and theme. The
 * container hands itself to `setNavigation`, the link through which code outside the tree can
 * navigate.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import type { ReactNode } from 'react';
import { ScrollView } from 'react-native';
import { DropdownAlertError } from '@/app/shell/DropdownAlertError';
import { defaultOptions, tableScreens, theme } from '@/app/shell/StackNavigator';
import { setNavigation } from '@/core/navigation/navigation';
import type { RouteParams } from '@/core/navigation/params';

const Stack = createNativeStackNavigator<RouteParams>();

/** For a section that opens screens: it stands in for the home, under the app's own routes. */
export function GalleryStack({ children }: { children: ReactNode }) {
  // The home is a render function, not a component, so it is drawn again with the current children
  // when the section's state changes.
  return (
    <>
      <NavigationContainer ref={setNavigation} theme={theme} documentTitle={{ enabled: false }}>
        <Stack.Navigator screenOptions={defaultOptions}>
          <Stack.Screen name="home" options={{ headerShown: false }}>
            {() => <ScrollView keyboardShouldPersistTaps="handled">{children}</ScrollView>}
          </Stack.Screen>
          {tableScreens}
        </Stack.Navigator>
      </NavigationContainer>
      <DropdownAlertError handleLogout={() => {}} />
    </>
  );
}
