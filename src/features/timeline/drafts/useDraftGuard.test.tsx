/*
 * Renders `useDraftGuard` with navigation mocked, to check the copy it makes for the background
 * and how it closes the screen after sending. The app's state is never really changed: the tests
 * call the listener that the hook has subscribed.
 */
import { signedInStore } from '@test/store';
import { act, renderHook } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, test, vi } from 'vitest';
import { typeEntities } from '@/components/ui/EntitiesUtils';
import { type AppStateName, appState } from '@/platform/appState';
import { getCopies, keepCopy } from './actions';
import { generateDraftDataToSave } from './DraftUtils';
import { useDraftGuard } from './useDraftGuard';

/**
 * `vi.mock` factories are moved above the imports, so the object they share has to be hoisted with
 * them.
 */
const navigation = vi.hoisted(() => ({ isFocused: vi.fn<() => boolean>(), goBack: vi.fn() }));
// `useIsFocused` stays true here, which leaves the decision to go back to
// `navigation.isFocused()`, the later check made in the effect.
vi.mock('@react-navigation/native', () => ({ useIsFocused: () => true, useNavigation: () => navigation }));
vi.mock('@/core/navigation/useLeaveGuard', () => ({ useLeaveGuard: () => () => {} }));

const comment = (texto: string) => ({
  idEntidad: typeEntities.comentario,
  idRed: 1,
  idGrupo: 2,
  idActividad: 3,
  texto,
});

test.each([
  ['stands beside the saved draft of the same thread', false, ['Guardado', 'Nuevo']],
  ['is not made of an encrypted net’s text', true, ['Guardado']],
])('the copy for the background %s', async (_, secret, inBackground) => {
  const store = await signedInStore();
  const idPersona = store.getState().user.user?.idPersona ?? 0;
  const subscribe = vi.spyOn(appState, 'subscribe');
  // The hook's own listener is the first argument of the latest `subscribe` call.
  const turn = (state: AppStateName) => act(() => subscribe.mock.lastCall?.[0](state));
  const texts = () =>
    getCopies(idPersona)
      .map(({ texto }) => texto)
      .sort();
  // This copy has a publicId of its own, whereas the composer's values have none and get an id
  // from the opening time. The two therefore lie side by side, though they answer the same thread.
  keepCopy(idPersona, generateDraftDataToSave({ ...comment('Guardado'), publicId: 'saved' }));
  renderHook(() => useDraftGuard({ unsaved: true, secret, toDraft: () => comment('Nuevo') }), {
    wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
  });

  turn('background');
  expect(texts()).toEqual(inBackground);
  turn('active');
  // Coming back to the front undoes the temporary copy and leaves the earlier one untouched.
  expect(texts()).toEqual(['Guardado']);
});

test.each([true, false])('a composer that has sent goes back while it is in front: %s', async (inFront) => {
  const store = await signedInStore();
  // The mock is shared by both cases, so calls from the first would be counted in the second.
  navigation.goBack.mockClear();
  navigation.isFocused.mockReturnValue(inFront);
  const { result } = renderHook(() => useDraftGuard({ unsaved: true }), {
    wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
  });
  act(() => result.current());
  // `Number` turns the flag into the expected count: 1 in front, 0 under another screen.
  expect(navigation.goBack).toHaveBeenCalledTimes(Number(inFront));
});
