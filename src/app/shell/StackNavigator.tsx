import { DefaultTheme, NavigationContainer, StackActions } from '@react-navigation/native';
import { createNativeStackNavigator, type NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { type ComponentType, memo } from 'react';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { closeDrawer } from '@/home/actions';
import { type HeaderParams, routeOptions } from '../navigation/headers';
import { loadSceneWithSuspend } from '../navigation/loadSceneWithSuspend';
import { NotAvailable } from '../navigation/NotAvailable';
import { setNavigation } from '../navigation/navigation';
import type { RouteParams, TableRouteName } from '../navigation/params';
import { routes } from '../navigation/routeTable';
import { LaunchView, screens, TabNavigator } from '../navigation/screens';
import { getStore } from '../store/store';
import { useRouteChanges } from './useRouteChanges';

const Stack = createNativeStackNavigator<RouteParams>();

export const theme = { ...DefaultTheme, colors: { ...DefaultTheme.colors, background: AppColors.background } };

export const defaultOptions: NativeStackNavigationOptions = {
  headerStyle: { backgroundColor: AppColors.navigationHeader },
  headerTintColor: AppColors.primary,
  headerTitleAlign: 'center',
  headerTitleStyle: AppStyles.headerTitle,
  headerBackVisible: false,
  animation: 'slide_from_right',
};

const closeDock = () => getStore().dispatch(closeDrawer());

const createRoutes = () =>
  (Object.keys(routes) as TableRouteName[]).map((name) => {
    const load = (screens[name] ?? (async () => NotAvailable)) as () => Promise<ComponentType>;
    return (
      <Stack.Screen
        key={name}
        name={name}
        component={loadSceneWithSuspend(name, load)}
        options={({ route, navigation }) =>
          routeOptions(routes[name], {
            params: (route.params ?? {}) as HeaderParams,
            pop: () => navigation.dispatch(StackActions.pop()),
            closeDock,
          })
        }
      />
    );
  });

export const tableScreens = createRoutes();

/** It has no linking, so route parameters never reach the browser's address bar or history. */
export const StackNavigator = memo(function StackNavigator() {
  const onStateChange = useRouteChanges();
  return (
    <NavigationContainer
      ref={setNavigation}
      theme={theme}
      documentTitle={{ enabled: false }}
      onStateChange={onStateChange}
    >
      <Stack.Navigator initialRouteName="splash" screenOptions={defaultOptions}>
        <Stack.Screen name="splash" component={LaunchView} options={{ headerShown: false }} />
        <Stack.Screen name="home" component={TabNavigator} options={{ headerShown: false, animation: 'fade' }} />
        {tableScreens}
      </Stack.Navigator>
    </NavigationContainer>
  );
});
