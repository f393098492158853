import { NavigationContext } from '@react-navigation/native';
import { signedInStore } from '@test/store';
import { renderHook } from '@testing-library/react';
import type { ContextType, ReactNode } from 'react';
import { expect, test, vi } from 'vitest';
import { useOnReconnect } from './useOnReconnect';

test('tells of each connection after the mount, and of nothing else', async () => {
  const store = await signedInStore();
  const connect = () => store.dispatch({ type: 'SOCKET_CONNECTION_SUCCESS', data: {} });
  const reload = vi.fn();
  connect();
  const { unmount } = renderHook(() => useOnReconnect(reload));
  connect();
  store.dispatch({ type: 'SOCKET_DISCONNECTION_SUCCESS' });
  store.dispatch({ type: 'SOCKET_RESET' });
  expect(reload).toHaveBeenCalledTimes(1);
  connect();
  unmount();
  connect();
  expect(reload).toHaveBeenCalledTimes(2);
});

test.each([
  [false, [0, 0, 1, 1]],
  [true, [1, 2, 2, 2]],
])('behind another screen it waits for the return, unless it is needed there: %s', async (evenCovered, calls) => {
  const store = await signedInStore();
  const connect = () => store.dispatch({ type: 'SOCKET_CONNECTION_SUCCESS', data: {} });
  let isFocused = false;
  let arrive = () => {};
  const navigation = {
    isFocused: () => isFocused,
    addListener(_: string, listener: () => void) {
      arrive = listener;
      return () => {};
    },
  } as unknown as ContextType<typeof NavigationContext>;
  const wrapper = ({ children }: { children: ReactNode }) => (
    <NavigationContext value={navigation}>{children}</NavigationContext>
  );
  const reload = vi.fn();
  renderHook(() => useOnReconnect(reload, { evenCovered }), { wrapper });
  const counts = [connect, connect, arrive, arrive].map((step, index) => {
    isFocused = index > 1;
    if (step === connect) connect();
    else arrive();
    return reload.mock.calls.length;
  });
  expect(counts).toEqual(calls);
});
