/*
 * Checks how pushed formula results are batched on their way to the store, for the form and for
 * the table record that is being edited. `onRoute` prepares a store with one component, `push`
 * plays the server, and `after` moves the fake clock and returns the form value and the record
 * value as a pair.
 */
import { signedInStore } from '@test/store';
import { expect, test, vi } from 'vitest';
import { setRoute } from '@/core/navigation/routerSlice';
import { formsSlice } from './formsSlice';
import { clearFormTable, manageFormMessages } from './socket';

/**
 * The route must contain 'form', or the messages are ignored. The clock is faked before the first
 * push, so the pause between batches is under the control of the test.
 */
async function onRoute(route: string) {
  const { dispatch, getState } = await signedInStore();
  vi.useFakeTimers();
  dispatch(setRoute({ route }));
  const total = { idFormularioComponente: 4, _idFormularioPlantillaComponente: 'total' };
  dispatch(formsSlice.actions.FORMS_GET_FORMS_SUCCESS({ componentesFormulariosActividades: { 1: [total] } }));
  function push(id: string, nuevoValor: string, origen: string) {
    const data = { idFormularioPlantillaComponente: id, nuevoValor, origen };
    manageFormMessages(
      { tipo: 'formularios', subtipo: 'modificarValorComponenteDesdeSocket', data },
      getState(),
      dispatch,
    );
  }
  function after(ms: number) {
    vi.advanceTimersByTime(ms);
    const { currentFormData, updatedComponentsTable } = getState().forms;
    return [
      currentFormData?.componentesFormulariosActividades?.[1]?.[0]?.valor,
      updatedComponentsTable?.importe?.nuevoValor,
    ];
  }
  return { dispatch, push, after };
}

// The second push of 'total' at 200 ms restarts the pause, so nothing has arrived at 400 ms and
// both arrive at 450 ms, with '2' in place of '1'.
test('a burst of results reaches both the form and the record, once it pauses', async () => {
  const { push, after } = await onRoute('newFormTableRecord');
  push('total', '1', 'formula');
  expect(after(200)).toEqual([undefined, undefined]);
  push('total', '2', 'formula');
  push('importe', '3', 'formulaTabla');
  expect(after(200)).toEqual([undefined, undefined]);
  expect(after(50)).toEqual(['2', '3']);
});

// Clearing cancels only the batch of the record; the one of the form still lands at 250 ms.
test('a result that waits when its editor closes is forgotten, and the form keeps its own', async () => {
  const { dispatch, push, after } = await onRoute('newFormTableRecord');
  push('total', '2', 'formula');
  push('importe', '3', 'formulaTabla');
  dispatch(clearFormTable());
  expect(after(250)).toEqual(['2', undefined]);
});
