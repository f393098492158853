/*
 * Runs `useSubmit` against a fake server in two settings. The first mounts the hook alone, with a
 * stub in place of the navigation, and checks how often a press sends, when `goOn` follows and
 * when the button is free again. The second puts an editor with unsaved work in a real native
 * stack and ends its save while another screen covers it. The test starts that save through the
 * shared `editor` object, which the mounted screen fills in.
 */
import { NavigationContainer, NavigationContext } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { fakeServer, offline, refusal } from '@test/fakeServer';
import { signedInStore } from '@test/store';
import { act, render, renderHook } from '@testing-library/react';
import { type ContextType, type ReactNode, useEffect, useState } from 'react';
import { Provider } from 'react-redux';
import { expect, test, vi } from 'vitest';
import { getStackRoutes, goBack, push, setNavigation } from '@/core/navigation/navigation';
import type { RouteParams } from '@/core/navigation/params';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import { type ServerAction, saveOnServer } from '@/service/callServer';
import { useSubmit } from './useSubmit';

/**
 * The stub has `isFocused` and nothing else, and the cast hides that. It is enough while no
 * unsaved work is noted for it: otherwise a success behind another screen would reach for
 * `addListener`.
 */
async function mount(isFocused = () => true) {
  const store = await signedInStore();
  const navigation = { isFocused } as ContextType<typeof NavigationContext>;
  const wrapper = ({ children }: { children: ReactNode }) => (
    <Provider store={store}>
      <NavigationContext value={navigation}>{children}</NavigationContext>
    </Provider>
  );
  return renderHook(useSubmit, { wrapper });
}

// Each row holds a title, the server's answer, whether the screen is in front, and the expected
// calls of `goOn` as lists of arguments: `[['saved']]` is one call with 'saved', `[]` is no call.
test.each([
  ['a success', () => 'saved', true, [['saved']]],
  ['a success behind another screen', () => 'saved', false, []],
  ['a refusal', () => refusal('No'), true, []],
  ['no answer', offline, true, []],
])('two presses send once and end with %s', async (_, m, inFront, wentOn) => {
  const server = fakeServer({ m });
  const { result } = await mount(() => inFront);
  const goOn = vi.fn();
  // Both presses happen within one `act`, on the same drawn result, so `busy` is still false for
  // the second and only the ref can turn it away.
  const press = () => result.current.submit(saveOnServer('m'), goOn);
  await act(() => Promise.all([press(), press()]));
  expect([server.callsTo('m').length, result.current.busy, goOn.mock.calls]).toEqual([1, false, wentOn]);
});

test('a closed modal does not go on, and work that throws frees the button', async () => {
  fakeServer({ m: () => 'saved' });
  const { result, unmount } = await mount();
  await act(() => expect(result.current.whileBusy(() => Promise.reject(new Error('full')))).rejects.toThrow('full'));
  const goOn = vi.fn();
  // Also proves that the rejected work above freed the hook: were it still running, this would
  // resolve with undefined instead of the outcome.
  const sending = result.current.submit(saveOnServer('m'), goOn);
  unmount();
  expect(await sending).toEqual({ ok: true, data: 'saved' });
  expect(goOn).not.toHaveBeenCalled();
});

const Stack = createNativeStackNavigator<RouteParams>();
const Blank = () => null;
/**
 * Shared by the tests and the mounted `Editor`: a test sets `staysUnsaved` before drawing, and the
 * screen replaces `save` with its own.
 */
const editor = { save: async () => {}, staysUnsaved: true };

function Editor() {
  const [isUnsaved, setUnsaved] = useState(true);
  const allowLeaving = useLeaveGuard(isUnsaved, async () => false);
  const { submit } = useSubmit();
  // Without a dependency list it runs after every drawing, so `editor.save` holds the current
  // `submit` and `allowLeaving`.
  useEffect(() => {
    editor.save = async () => {
      const save: ServerAction = async (dispatch) => {
        const saved = await dispatch(saveOnServer('m'));
        // Drawn before the outcome gets back to `submit`. In the false case nothing is unsaved by
        // then, so the wait for the return rests on what `submit` read before it sent.
        act(() => setUnsaved(editor.staysUnsaved));
        return saved;
      };
      await submit(save, () => {
        // Comes before `goBack`, because in the true case `isUnsaved` still holds when the screen
        // closes.
        allowLeaving();
        goBack();
      });
    };
  });
  return null;
}

test.each([
  ['still holds its text', true],
  ['has nothing unsaved by then', false],
])('an editor whose save ends behind another screen closes at the return: it %s', async (_, staysUnsaved) => {
  editor.staysUnsaved = staysUnsaved;
  fakeServer({ m: () => 'saved' });
  render(
    <Provider store={await signedInStore()}>
      <NavigationContainer ref={setNavigation}>
        <Stack.Navigator screenOptions={{ headerShown: false }}>
          <Stack.Screen name="home" component={Blank} />
          <Stack.Screen name="newTeam" component={Editor} />
          <Stack.Screen name="nets" component={Blank} />
        </Stack.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  const stack = () => getStackRoutes().map(({ name }) => name);
  for (const name of ['newTeam', 'nets'] as const) await act(async () => push(name));
  await editor.save();
  expect(stack()).toEqual(['home', 'newTeam', 'nets']);
  // One step back removes 'nets'; the focus this gives 'newTeam' runs the waiting `goOn`, which
  // closes the editor as well.
  await act(async () => goBack());
  expect(stack()).toEqual(['home']);
});
