/*
 * Builds the app's native stack: the splash, the home and one screen for each entry of the route
 * table. The table's screens are made once, when the module loads, and their components are
 * fetched through `getComponent` when a screen is drawn. The container hands its ref to the
 * navigation module and reports each state change to the listener from `useRouteChanges`. Once it
 * is ready, the navigation functions are offered to the platform.
 */
import { DefaultTheme, NavigationContainer, StackActions } from '@react-navigation/native';
import { createNativeStackNavigator, type NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { type ComponentType, memo } from 'react';
import { routeOptions } from '@/components/ui/headers/routeOptions';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { closeAllBut, getStackRoutes, goBack, push, resetTo, setNavigation } from '@/core/navigation/navigation';
import type { RouteParams, TableRouteName } from '@/core/navigation/params';
import type { HeaderParams } from '@/core/navigation/routeRow';
import { routes } from '@/core/navigation/routeTable';
import { LaunchView } from '@/features/session/screens/LaunchView';
import { Login } from '@/features/session/screens/Login';
import { offerNavigation } from '@/platform/navigationHandles';
import { HomeScene } from './HomeScene';
import { sceneOf } from './sceneOf';
import { screenLayout } from './screenLayout';
import { useRouteChanges } from './useRouteChanges';

const Stack = createNativeStackNavigator<RouteParams>();

export const theme = { ...DefaultTheme, colors: { ...DefaultTheme.colors, background: AppColors.background } };

/**
 * These hold for every screen unless its own options say otherwise: the home replaces the slide
 * with a fade, and the splash hides the header.
 */
export const defaultOptions: NativeStackNavigationOptions = {
  headerStyle: { backgroundColor: AppColors.navigationHeader },
  headerTintColor: AppColors.primary,
  headerTitleAlign: 'center',
  headerTitleStyle: AppStyles.headerTitle,
  headerBackVisible: false,
  animation: 'slide_from_right',
};

const createRoutes = () =>
  (Object.keys(routes) as TableRouteName[]).map((name) => {
    // The scene is made here and not inside `getComponent`, which must return the same component
    // each time. A new function on every call would make React unmount the screen and lose its
    // state.
    const scene = sceneOf(name);
    return (
      <Stack.Screen
        key={name}
        name={name}
        getComponent={() => (name === 'login' ? (Login as ComponentType) : scene)}
        options={({ route, navigation }) =>
          routeOptions(routes[name], {
            params: (route.params ?? {}) as HeaderParams,
            // This goes through the screen's own `navigation`, so the pop starts from the route
            // whose header was pressed.
            pop: () => navigation.dispatch(StackActions.pop()),
          })
        }
      />
    );
  });

export const tableScreens = createRoutes();

/** It has no linking, so route parameters never reach the browser's address bar or history. */
export const StackNavigator = memo(function StackNavigator() {
  // The component takes no props and is memoized, so a render of its parent does not pass through
  // to the navigator.
  const onStateChange = useRouteChanges();
  return (
    <NavigationContainer
      ref={setNavigation}
      theme={theme}
      documentTitle={{ enabled: false }}
      onStateChange={onStateChange}
      onReady={() => offerNavigation({ push, resetTo, closeAllBut, goBack, getStackRoutes })}
    >
      <Stack.Navigator initialRouteName="splash" screenOptions={defaultOptions} screenLayout={screenLayout}>
        <Stack.Screen name="splash" component={LaunchView} options={{ headerShown: false }} />
        <Stack.Screen name="home" getComponent={() => HomeScene} options={{ headerShown: false, animation: 'fade' }} />
        {tableScreens}
      </Stack.Navigator>
    </NavigationContainer>
  );
});
