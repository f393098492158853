/*
 * Runs the slice's own reducer on an unsorted list and checks the order in which it is kept.
 */
import { expect, test } from 'vitest';
import { sessionsSlice } from './sessionsSlice';

test('sessions are listed by their last use, ties as the server gave them and unreadable times last', () => {
  // Times are day first: tieA is 2 January and february is 1 February. Read month first, the two
  // would change places. As plain text, december would come first.
  const times = {
    unreadable: 'ayer',
    december: '31/12/2025 23:59:59',
    tieA: '02/01/2026 08:00:00',
    february: '01/02/2026 07:00:00',
    tieB: '02/01/2026 08:00:00',
  };
  const sessions = Object.entries(times).map(([key, fechaUltimoAcceso]) => ({ key, nombre: 'Web', fechaUltimoAcceso }));
  const state = sessionsSlice.reducer(undefined, sessionsSlice.actions.SESSIONS_GET_SESSIONS({ sessions }));
  expect(state.sessions?.map(({ key }) => key)).toEqual(['february', 'tieA', 'tieB', 'december', 'unreadable']);
});
