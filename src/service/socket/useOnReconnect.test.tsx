import { signedInStore } from '@test/store';
import { renderHook } from '@testing-library/react';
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
