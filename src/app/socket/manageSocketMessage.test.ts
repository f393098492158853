/*
 * Feeds payloads to the socket dispatcher with its handlers replaced by mocks. The tests check
 * when refresh signals reach the counters, which chat messages are dropped as repeats, and that
 * malformed payloads do not block later ones.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { RootState } from '@/core/store/store';
import { defineHandler } from '@/service/socket/defineHandler';

/**
 * The `vi.mock` factories are lifted above ordinary declarations, so the mocks they use must be
 * hoisted as well.
 */
const { handled, refreshed, reportFault } = vi.hoisted(() => ({
  handled: vi.fn(),
  refreshed: vi.fn(),
  reportFault: vi.fn(),
}));

vi.mock('@/service/errors/reportFault', () => ({ reportFault }));

vi.mock('./socketKinds', () => ({
  refreshCounters: refreshed,
  socketKinds: { chat: handled, tareas: defineHandler('TAREAS', { editada: ({ data }) => handled(data[0]) }) },
}));

const dispatch = vi.fn();
let push: (payload: unknown) => void;

beforeEach(async () => {
  // Starting the clock at 0 lets `Date.now()` be compared directly with the offsets in the table.
  vi.useFakeTimers({ now: 0 });
  // The dispatcher remembers the last chat message in its module, so each test imports a new copy.
  vi.resetModules();
  for (const mock of [handled, refreshed, dispatch]) mock.mockReset();
  const { manageSocketMessage } = await import('./manageSocketMessage');
  push = (payload) => manageSocketMessage(payload)(dispatch, () => ({ user: { user: {} } }) as RootState);
});

const every = (ms: number, count: number, from = 0) => Array.from({ length: count }, (_, i) => from + i * ms);

// In the first row a signal at 0 refreshes at once, while the one at 1000 waits until 6000. Three
// flagged signals at 0, 2000 and 4000 end in one refresh at 10,000. The last row expects none, as
// the flagged signal counts only as a bare string, not as an `accion`.
test.each([
  ['getNotificaciones', [0, 1000], [0, 6000]],
  [{ accion: 'getNotificaciones' }, every(1000, 12), [0, 7000, 16_000]],
  ['getNotificaciones', [0, ...every(50, 11, 20_000)], [0, 20_500]],
  ['getNotificacionesConBanderas', every(2000, 3), [10_000]],
  [{ accion: 'getNotificacionesConBanderas' }, [0], []],
])('%j at %j refreshes the counters at %j', (signal, signalledAt, refreshedAt) => {
  const times: number[] = [];
  refreshed.mockImplementation(() => times.push(Date.now()));
  for (const at of signalledAt) setTimeout(() => push(signal), at);
  vi.runAllTimers();
  expect(times).toEqual(refreshedAt);
});

test('only a chat message that directly repeats the last one is dropped', () => {
  const message = (idMensajeChat: number, subtipo = 'mensaje') => ({
    tipo: 'chat',
    subtipo,
    mensajeChat: { idChat: 1, idMensajeChat },
  });
  // The second message repeats the first and the fourth has no `mensajeChat`, so both are dropped.
  // The edit passes with the same id because only `mensaje` is compared, and the final message 1
  // passes because message 2 came between.
  [
    message(1),
    message(1),
    message(1, 'mensajeEditado'),
    { tipo: 'chat', subtipo: 'mensaje' },
    message(2),
    message(1),
  ].forEach(push);
  expect(handled.mock.calls.map(([sent]) => sent)).toEqual([
    message(1),
    message(1, 'mensajeEditado'),
    message(2),
    message(1),
  ]);
});

test('junk and a handler that stumbles do not stop the next message', () => {
  const unknown = { tipo: 'tareas', subtipo: 'toString' };
  // The first three have no text as `tipo`, and `constructor` is not a key of the table's own. The
  // `editada` without data throws inside its handler, and the unknown subtype is reported through
  // the store.
  [
    null,
    7,
    { tipo: { toString: 1 } },
    { tipo: 'constructor' },
    { tipo: 'tareas', subtipo: 'editada' },
    unknown,
  ].forEach(push);
  push({ tipo: 'tareas', subtipo: 'editada', data: [5] });
  expect(handled.mock.calls).toEqual([[5]]);
  expect(reportFault.mock.calls).toEqual([[expect.any(TypeError), 'socket tareas']]);
  expect(dispatch.mock.calls).toEqual([
    [{ type: 'SOCKET_ERROR', data: { error: 'SOCKET - TAREAS: Mensaje desconocido', data: unknown } }],
  ]);
});
