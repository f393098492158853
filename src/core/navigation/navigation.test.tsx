import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { routeOptions } from '@/components/ui/headers/routeOptions';
import { cutStackAt, getStackRoutes, goBack, navigatePopTo, push, resetTo, setNavigation } from './navigation';
import type { RouteParams, TableRouteName } from './params';
import type { HeaderParams } from './routeRow';
import { routes } from './routeTable';
import { useLeaveGuard } from './useLeaveGuard';

const Stack = createNativeStackNavigator<RouteParams>();
const mayLeave = vi.fn<() => Promise<boolean>>();
const Blank = () => null;

function Guarded() {
  useLeaveGuard(true, mayLeave);
  return null;
}

async function openStack(...names: ('nets' | 'fileExplorer' | 'search' | 'newTask')[]) {
  render(
    <NavigationContainer ref={setNavigation}>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        {(['home', 'nets', 'fileExplorer', 'search', 'login'] as const).map((name) => (
          <Stack.Screen key={name} name={name} component={Blank} />
        ))}
        <Stack.Screen name="newTask" component={Guarded} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  for (const name of names) await act(async () => push(name));
}

const stack = () =>
  getStackRoutes()
    .map(({ name }) => name)
    .join(' ');

test.each([
  ['to the older of two', () => navigatePopTo('nets'), 'home nets'],
  ['to the top', () => navigatePopTo('search'), 'home nets fileExplorer nets search'],
  ['to a route that is not there', () => navigatePopTo('chat'), 'home nets fileExplorer nets'],
  ['and on with another', () => cutStackAt('fileExplorer', 'search'), 'home nets search'],
])('back %s', async (_, move, end) => {
  await openStack('nets', 'fileExplorer', 'nets', 'search');
  await act(async () => move());
  expect(stack()).toBe(end);
});

test.each([
  ['back, refused', goBack, false, 'home nets newTask'],
  ['back, allowed', goBack, true, 'home nets'],
  ['a cut below it, refused', () => cutStackAt('nets', 'fileExplorer'), false, 'home nets newTask'],
  ['the end of the session', () => resetTo('login'), false, 'login'],
])('a guarded screen and %s', async (_, move, answer, end) => {
  mayLeave.mockResolvedValue(answer);
  await openStack('nets', 'newTask');
  await act(async () => move());
  expect(stack()).toBe(end);
});

const optionsOf = (name: TableRouteName, params: HeaderParams = {}) => routeOptions(routes[name], { params, pop() {} });

test('every route has a header without any parameter, and none shows a key or its own name', () => {
  const names = Object.keys(routes) as TableRouteName[];
  expect(names).toHaveLength(162);
  expect(names.filter((name) => [name, ''].includes(optionsOf(name).title ?? ''))).toEqual([]);
  expect(names.filter((name) => /^M(SG|VL)_/.test(optionsOf(name).title ?? ''))).toEqual([]);
});
