/*
 * Checks that useShownFiles lays the store's actions over a listed file, lets a newer listing win,
 * and drops a deleted file.
 */
import { signedInStore } from '@test/store';
import { act, renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import type { FileRecord } from './records';
import { useShownFiles } from './useShownFiles';

const PLAN: FileRecord = { idFichero: 1, nombre: 'plano.pdf', tagsObj: [] };

test('a change shows over the record that was on show, and gives way to what a newer one tells', async () => {
  const { dispatch } = await signedInStore();
  const { result, rerender } = renderHook(({ file }) => useShownFiles([file]).files, { initialProps: { file: PLAN } });
  const tagsObj = [{ tag: 'obra', compartido: true }];
  act(() => {
    dispatch({ type: 'FILES_SET_TAGS', data: { idFichero: 1, tagsObj } });
    // The id is text here and a number in PLAN, and both must reach the same file.
    dispatch({ type: 'FILES_UPDATE_FILE_NAME', data: { idFichero: '1', nombre: 'alzado.pdf' } });
  });
  expect(result.current).toEqual([{ ...PLAN, tagsObj, nombre: 'alzado.pdf' }]);

  // The recorded change went from 'plano.pdf' to 'alzado.pdf'. The new listing says 'planta.pdf',
  // which is not the old name, so the change no longer applies.
  rerender({ file: { ...PLAN, tagsObj, nombre: 'planta.pdf' } });
  expect(result.current).toEqual([{ ...PLAN, tagsObj, nombre: 'planta.pdf' }]);
  act(() => void dispatch({ type: 'FILES_DELETE_FILE', data: { ids: [1] } }));
  expect(result.current).toEqual([]);
});
