/*
 * Runs the hook against a real store and database, with only the network and the measuring of
 * images replaced. Two separate mounts of the same file show what is remembered between them, and
 * ending the session shows what is not.
 */
import { renderHook, waitFor } from '@testing-library/react';
import { Image } from 'react-native';
import { Provider } from 'react-redux';
import { expect, test, vi } from 'vitest';
import { createAppStore } from '@/app/store/createStore';
import { initDatabase } from '@/core/LocalStore';
import { endSessionScope } from '@/core/sessionScope';
import { usePreviewedFile } from './usePreviewedFile';

const [FULL, PREVIEW] = ['https://files.example.org/7', 'https://files.example.org/7?getPreview=1'];

// The given `clamav: {}` has no verdict, so the preview is measured first at 80 by 60. The fetched
// record says `infected: false`, which switches the measuring to the full address and gives 800 by
// 600.
test('a picture is fetched in full only once its scan is clean, and measured once; the record ends with the session', async () => {
  initDatabase();
  const store = createAppStore();
  const scanned = { idFichero: 7, clamav: { infected: false } };
  vi.stubGlobal('fetch', async () => Response.json({ status: 'OK', data: { ficheros: [scanned] } }));
  const getSize = vi
    .spyOn(Image, 'getSize')
    .mockImplementation((url, onSize) => (url === FULL ? onSize(800, 600) : onSize(80, 60)));
  const open = () =>
    renderHook(() => usePreviewedFile({ idFichero: 7, clamav: {} }, FULL, PREVIEW), {
      wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
    }).result;

  const first = open();
  await waitFor(() => expect(first.current).toMatchObject({ file: scanned, size: { width: 800 } }));

  // The second mount gets its size from storage in its first render, so no waiting is needed and
  // `getSize` keeps its two calls.
  const second = open();
  expect(second.current.size).toEqual({ width: 800, height: 600 });
  expect(getSize.mock.calls.map(([url]) => url)).toEqual([PREVIEW, FULL]);
  expect(second.current.cachedRecord()).toEqual(scanned);

  endSessionScope('switch');
  expect(second.current.cachedRecord()).toBeUndefined();
});
