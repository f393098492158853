import { NavigationContext } from '@react-navigation/native';
import { fakeServer, offline, refusal } from '@test/fakeServer';
import { signedInStore } from '@test/store';
import { act, renderHook } from '@testing-library/react';
import type { ContextType, ReactNode } from 'react';
import { Provider } from 'react-redux';
import { expect, test, vi } from 'vitest';
import { saveOnServer } from '@/service/callServer';
import { useSubmit } from './useSubmit';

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

test.each([
  ['a success', () => 'saved', true, [['saved']]],
  ['a success behind another screen', () => 'saved', false, []],
  ['a refusal', () => refusal('No'), true, []],
  ['no answer', offline, true, []],
])('two presses send once and end with %s', async (_, m, inFront, wentOn) => {
  const server = fakeServer({ m });
  const { result } = await mount(() => inFront);
  const goOn = vi.fn();
  const press = () => result.current.submit(saveOnServer('m'), goOn);
  await act(() => Promise.all([press(), press()]));
  expect([server.callsTo('m').length, result.current.busy, goOn.mock.calls]).toEqual([1, false, wentOn]);
});

test('a closed modal does not go on, and work that throws frees the button', async () => {
  fakeServer({ m: () => 'saved' });
  const { result, unmount } = await mount();
  await act(() => expect(result.current.whileBusy(() => Promise.reject(new Error('full')))).rejects.toThrow('full'));
  const goOn = vi.fn();
  const sending = result.current.submit(saveOnServer('m'), goOn);
  unmount();
  expect(await sending).toEqual({ ok: true, data: 'saved' });
  expect(goOn).not.toHaveBeenCalled();
});
