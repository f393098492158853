import { renderHook, waitFor } from '@testing-library/react';
import { Image } from 'react-native';
import { Provider } from 'react-redux';
import { expect, test, vi } from 'vitest';
import { createAppStore } from '@/app/store/createStore';
import { initDatabase } from '@/core/LocalStore';
import { endSessionScope } from '@/core/sessionScope';
import { usePreviewedFile } from './usePreviewedFile';

test('a picture is measured once and its pending scan asked for again; the record ends with the session', async () => {
  initDatabase();
  const store = createAppStore();
  const scanned = { idFichero: 7, clamav: { infected: false } };
  vi.stubGlobal('fetch', async () => Response.json({ status: 'OK', data: { ficheros: [scanned] } }));
  const getSize = vi.spyOn(Image, 'getSize').mockImplementation((_, onSize) => onSize(800, 600));
  const open = () =>
    renderHook(() => usePreviewedFile({ idFichero: 7, clamav: {} }, 'https://files.example.org/7'), {
      wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
    }).result;

  const first = open();
  await waitFor(() => expect(first.current.file).toEqual(scanned));

  const second = open();
  expect(second.current.size).toEqual({ width: 800, height: 600 });
  expect(getSize).toHaveBeenCalledTimes(1);
  expect(second.current.cachedRecord()).toEqual(scanned);

  endSessionScope('switch');
  expect(second.current.cachedRecord()).toBeUndefined();
});
