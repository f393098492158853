/*
 * Runs the catalogue actions on a real store while the request module is mocked. Each test sets
 * the server's answer with `answerWith`, dispatches an action, then compares what the slice keeps
 * with what the caller gets.
 */
import { expect, test, vi } from 'vitest';
import { createAppStore } from '@/app/store/createStore';
import { request } from '@/service/request';
import { getLangs, getTypesOfNets, getUserMoods } from './actions';

// Vitest hoists these calls above the imports, so `./actions` already gets the mocked modules.
vi.mock('@/service/request');
vi.mock('@/service/errors/sendReportError');

/**
 * The HTTP status stays 200 in every case; a failure is told by the `status` inside the body.
 */
function answerWith(data: unknown, status = 'OK') {
  vi.mocked(request).mockResolvedValue({ status: 200, data: { status, data } } as Awaited<ReturnType<typeof request>>);
}

const phrases = (...texts: string[]) => texts.map((frase) => ({ frase }));

// By character code "Z" (90) comes before "a" (97), and "á" (225) comes last.
test.each([
  [
    {
      frasesEstadosAnimoBueno: phrases('b', 'á'),
      frasesEstadosAnimoMalo: phrases('a'),
      frasesEstadosAnimoRegular: phrases('c', 'Z'),
    },
    ['Z', 'a', 'b', 'c', 'á'],
  ],
  [{ frasesEstadosAnimoMalo: phrases('a') }, ['a']],
  [undefined, []],
])('the special moods lead the phrases, which go by character code (%#)', async (estadosAnimo, sorted) => {
  const store = createAppStore();
  answerWith({ estadosAnimo });
  await store.dispatch(getUserMoods());
  // The phrases made here have no id, so they show up by their text and the special moods by their
  // number.
  const moods = store.getState().entities.moods?.map((mood) => mood.idFraseEstadoAnimo ?? mood.frase);
  expect(moods).toEqual([386, 387, 388, ...sorted]);
});

test('the caller gets every net type while the slice keeps the creatable ones', async () => {
  const store = createAppStore();
  const kept = () => store.getState().entities.typesOfNets?.map((type) => type.idTipoRed);
  // The filter drops 1 and 8 and keeps the order of the answer, so 16 stays first.
  answerWith([1, 16, 2, 8, 3].map((idTipoRed) => ({ idTipoRed })));
  expect(await store.dispatch(getTypesOfNets())).toHaveProperty('data.length', 5);
  expect(kept()).toEqual([16, 2, 3]);

  answerWith([], 'ERROR');
  expect(await store.dispatch(getTypesOfNets())).toMatchObject({ ok: false });
  expect(kept()).toEqual([16, 2, 3]);

  store.dispatch({ type: 'ENTITIES_RESET' });
  expect(kept()).toBeUndefined();
});

test('languages only go to the caller', async () => {
  const store = createAppStore();
  const before = store.getState().entities;
  answerWith([{ codigo: 'es' }]);
  expect(await store.dispatch(getLangs())).toEqual({ ok: true, data: [{ codigo: 'es' }] });
  // `toBe` compares references: the reducer has to return the very same state.
  expect(store.getState().entities).toBe(before);
});
