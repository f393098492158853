/*
 * Checks which elements a person gets in the dock, and what the support badge shows. The cases
 * feed plain person records and a state made by the real root reducer to the two functions.
 */
import { expect, test, vi } from 'vitest';
import { rootReducer } from '@/app/store/reducers';
import { badgeOf, listedElements } from './dockElements';

// Fixed ids for developers and bosses keep the cases independent of the real configuration, whose
// other values stay.
vi.mock(import('@/core/AppConfig'), async (original) => ({
  AppConfig: { ...(await original()).AppConfig, idsUsersDevelopers: [6], idsUsersBoss: [1] },
}));

const visible = { visible: true };

test.each([
  ['meetings alone bring the chat', { dock: { chat: { visible: false }, meeting: visible } }, ['chat']],
  [
    'the order is ours, unknown keys are left out',
    { dock: { tareas: visible, otro: visible, perfil: visible } },
    ['perfil', 'tareas'],
  ],
  ['a developer needs no dock for the console', { idPersona: 6 }, ['console']],
  ['nor does a boss', { idPersona: 1 }, ['console']],
  ['the server cannot hand out the console', { idPersona: 2, dock: { console: visible } }, []],
])('%s', (_, person, ids) => {
  expect(listedElements(person).map(({ id }) => id)).toEqual(ids);
});

// Any `mios` takes the special colour away: 0 + 3 shows 3 in colour, 2 + 3 shows 5 without. A
// missing counter adds 0.
test.each([
  [{ mios: 0, esperando: 3 }, 3, '#0097a7'],
  [{ mios: 2, esperando: 3 }, 5, undefined],
  [{ mios: 2 }, 2, undefined],
])('support counters %o show %i', (counterBySections, count, color) => {
  const state = rootReducer(undefined, { type: 'RESET' });
  const chatsSupport = { ...state.chatsSupport, counterBySections };
  expect(badgeOf({ ...state, chatsSupport }, 'chatSoporte')).toEqual({ count, color });
});
