/*
 * Drives a real native stack through the navigation functions and compares the route names that
 * remain, from the bottom up. Guarded always has unsaved work, while Editor can save, and then
 * stay or close itself. Both put their question to the shared mayLeave mock, whose answer and
 * number of calls each test controls. The last test checks the header titles of the route table
 * without rendering.
 */
import { NavigationContainer, useNavigation } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, render } from '@testing-library/react';
import { useEffect, useState } from 'react';
import { expect, test, vi } from 'vitest';
import { routeOptions } from '@/components/ui/headers/routeOptions';
import { cutStackAt, getStackRoutes, goBack, navigatePopTo, push, resetTo, setNavigation } from './navigation';
import type { RouteParams, TableRouteName } from './params';
import type { HeaderParams } from './routeRow';
import { routes } from './routeTable';
import { noteSave, useLeaveGuard } from './useLeaveGuard';

const Stack = createNativeStackNavigator<RouteParams>();
const mayLeave = vi.fn<(signal?: AbortSignal) => Promise<boolean>>();
const Blank = () => null;

function Guarded() {
  useLeaveGuard(true, mayLeave);
  return null;
}

/**
 * Lets a test start a save from outside the component. Editor puts its own function here after
 * every render.
 */
const editor = { save: async (_answer: Promise<{ ok: boolean }>, _closes?: boolean) => {} };

function Editor() {
  const navigation = useNavigation();
  const [isUnsaved, setUnsaved] = useState(true);
  const allowLeaving = useLeaveGuard(isUnsaved, mayLeave);
  useEffect(() => {
    editor.save = async (answer, closes) => {
      // Noted before the await, so that a step back during the save finds it under way.
      void noteSave(navigation, answer);
      if (!(await answer).ok) return;
      if (!closes) return setUnsaved(false);
      // The form still counts as unsaved here, so without this the guard would ask about the
      // screen's own goBack.
      allowLeaving();
      navigation.goBack();
    };
  });
  return null;
}

async function openStack(...names: ('newTeam' | 'nets' | 'fileExplorer' | 'search' | 'newTask')[]) {
  render(
    <NavigationContainer ref={setNavigation}>
      <Stack.Navigator screenOptions={{ headerShown: false }}>
        {(['home', 'nets', 'fileExplorer', 'search', 'login'] as const).map((name) => (
          <Stack.Screen key={name} name={name} component={Blank} />
        ))}
        <Stack.Screen name="newTask" component={Guarded} />
        <Stack.Screen name="newTeam" component={Editor} />
      </Stack.Navigator>
    </NavigationContainer>,
  );
  // One act for each push, so that every screen and its guard are mounted before the next arrives.
  for (const name of names) await act(async () => push(name));
}

const stack = () =>
  getStackRoutes()
    .map(({ name }) => name)
    .join(' ');

// All start from home nets fileExplorer nets search. Going back to nets finds the one at index 1
// and pops three. A missing route costs one step back, and the cut replaces everything from
// fileExplorer up.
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

// Only the end of the session goes through against a refusal.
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

/**
 * A promise that the test settles when it chooses, to hold a save or a question open.
 */
function deferred<Value>() {
  let resolve: (value: Value) => void = () => {};
  const promise = new Promise<Value>((settle) => {
    resolve = settle;
  });
  return { promise, resolve };
}

// After the answer come the expected number of questions and the final stack. The mock refuses to
// leave, so a needless question would also show as a screen that stays.
test.each([
  ['that empties the form leaves without a question', { ok: true }, 0, 'home nets'],
  ['that closes the screen takes one step back', { ok: true, closes: true }, 0, 'home nets'],
  ['that fails asks', { ok: false }, 1, 'home nets newTeam'],
])('back during a save %s', async (_, { ok, closes }: { ok: boolean; closes?: boolean }, questions, end) => {
  mayLeave.mockReset().mockResolvedValue(false);
  await openStack('nets', 'newTeam');
  const { promise, resolve } = deferred<{ ok: boolean }>();
  await act(async () => void editor.save(promise, closes));
  await act(async () => goBack());
  // The save is still on its way, so the guard neither asks nor leaves yet.
  expect([mayLeave.mock.calls.length, stack()]).toEqual([0, 'home nets newTeam']);
  await act(async () => resolve({ ok }));
  expect([mayLeave.mock.calls.length, stack()]).toEqual([questions, end]);
});

test.each([
  ['empties the form', false],
  ['closes the screen', true],
])('a slow save that %s withdraws the question, and takes one step back', async (_, closes) => {
  vi.useFakeTimers();
  // This question is never answered by itself: only the abort settles it, and with false. Leaving
  // all the same shows that the guard takes a withdrawn question as consent.
  mayLeave
    .mockReset()
    .mockImplementation((signal) => new Promise((resolve) => signal?.addEventListener('abort', () => resolve(false))));
  await openStack('nets', 'newTeam');
  const { promise, resolve } = deferred<{ ok: boolean }>();
  await act(async () => void editor.save(promise, closes));
  await act(async () => goBack());
  // As long as the guard's patience, after which it asks although the save has not ended.
  await act(() => vi.advanceTimersByTimeAsync(1500));
  expect([mayLeave.mock.calls.length, stack()]).toEqual([1, 'home nets newTeam']);
  await act(async () => resolve({ ok: true }));
  expect(stack()).toBe('home nets');
});

test('a question that outlives its screen takes no second step back', async () => {
  const { promise, resolve } = deferred<boolean>();
  mayLeave.mockReset().mockReturnValue(promise);
  await openStack('nets', 'newTeam');
  await act(async () => goBack());
  expect(mayLeave).toHaveBeenCalledOnce();
  // The save closes the screen while the question is open. If the late yes below still counted, a
  // second pop would leave only home.
  await act(async () => editor.save(Promise.resolve({ ok: true }), true));
  await act(async () => resolve(true));
  expect(stack()).toBe('home nets');
});

test('a question over a screen that a link has opened meanwhile closes only the one that it was about', async () => {
  const { promise, resolve } = deferred<boolean>();
  mayLeave.mockReset().mockReturnValue(promise);
  await openStack('nets', 'newTask');
  await act(async () => goBack());
  await act(async () => push('search'));
  await act(async () => resolve(true));
  // Simply repeating the step back would have closed search, the route on top, and left newTask
  // beneath it.
  expect([mayLeave.mock.calls.length, stack()]).toEqual([1, 'home nets search']);
});

const optionsOf = (name: TableRouteName, params: HeaderParams = {}) => routeOptions(routes[name], { params, pop() {} });

test('every route has a header without any parameter, and none shows a key or its own name', () => {
  const names = Object.keys(routes) as TableRouteName[];
  // A missing title is taken as empty, and so fails too.
  expect(names.filter((name) => [name, ''].includes(optionsOf(name).title ?? ''))).toEqual([]);
  // A title that starts like a text key is one that found no translation.
  expect(names.filter((name) => /^M(SG|VL)_/.test(optionsOf(name).title ?? ''))).toEqual([]);
});
