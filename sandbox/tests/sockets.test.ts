/*
 * Connects sockets to one sandbox that the whole file shares, and checks what each of them hears.
 * A test connects with some credentials, causes events by a push, a call or the ledger, and then
 * compares everythingReceived() with the full list in order, so a surplus message fails just as a
 * missing one does. An accepted connection begins with SIGNALS, so a test for silence expects
 * SIGNALS alone rather than an empty list.
 */
import { expect, test } from 'vitest';
import { markRead, notify } from '../features/notifications/ledger';
import { harness, SIGNALS } from './harness';

const { sandbox, call, connect } = await harness();

test('a socket hears only with a session of the person it names', async () => {
  const session = sandbox.credentials('regular');
  const honest = await connect(session);
  // Keeps the valid session but names another person. This socket does not even get SIGNALS.
  const impostor = await connect({ ...session, idPersona: 1 });
  sandbox.push('manager', 'secret');
  sandbox.push('regular', 'hello');
  expect(await honest.everythingReceived()).toEqual([...SIGNALS, 'hello']);
  expect(await impostor.everythingReceived()).toEqual([]);
});

test('a change reaches those who see the person, with the id of its call', async () => {
  const colleague = await connect(sandbox.credentials('developer'));
  const stranger = await connect(sandbox.credentials(103));
  // The ids travel as text and come back in the messages as numbers: '5' becomes 5 and '2' becomes
  // 2. The transactionID returns unchanged.
  const params = { idEstadoPersona: '5', idPersonaEstado: '2', forzarDesconexion: '1', transactionID: 't1' };
  await sandbox.callAs('manager', 'personas_setEstadoPersona', params);

  const data = { idPersona: 2, transactionID: 't1' };
  expect(await colleague.everythingReceived()).toEqual([
    ...SIGNALS,
    { tipo: 'persona', subtipo: 'recargarUsuario', data },
    { tipo: 'persona', subtipo: 'cambioEstadoPersona', data: { ...data, idEstadoPersona: 5, idEstadoPrevio: 5 } },
  ]);
  expect(await stranger.everythingReceived()).toEqual(SIGNALS);
});

// With 1 the message pushed in between comes first and SIGNALS after it; with 0 it is not sent
// again.
test.each([
  [1, ['missed']],
  [0, []],
])('with reanudarSesion %i a returning socket gets %j', async (reanudarSesion, resent) => {
  const session = sandbox.credentials('regular');
  await (await connect(session)).everythingReceived();
  sandbox.push('regular', 'missed');
  const again = await connect({ ...session, reanudarSesion });
  expect(await again.everythingReceived()).toEqual([...resent, ...SIGNALS]);
});

test.each([
  ['server', 'io server disconnect'],
  ['network', 'transport close'],
] as const)('a drop by the %s reads "%s"', async (by, reason) => {
  const { socket } = await connect(sandbox.credentials('regular'));
  // Listens before the drop, or the event could pass unheard and the test would wait until its
  // timeout.
  const ended = new Promise((resolve) => socket.on('disconnect', resolve));
  sandbox.dropSockets(by);
  expect(await ended).toBe(reason);
});

test('an ended session hears nothing more', async () => {
  const phone = await connect(sandbox.credentials('regular'));
  sandbox.expireSessions('regular');
  sandbox.push('regular', 'late');
  expect(await phone.everythingReceived()).toEqual(SIGNALS);
});

test('presence goes to subscribers while they are subscribed, and ends with the socket', async () => {
  const watcher = await connect(sandbox.credentials('readOnly'));
  const session = sandbox.credentials('regular');
  const watched = await connect(session);
  await watcher.emit('personas.suscribirEstadosPersonas', { idsPersonas: [2, 103] });
  // The watcher has subscribed to 103 as well, yet the expected list holds nothing about this
  // change.
  await sandbox.callAs(103, 'personas_cambiarEstadoPersona_EnLinea');
  await call('personas_cambiarEstadoPersona_EnLinea', session);
  watched.socket.close();
  // The server learns of the closed socket a little later. Unsubscribing before that could lose
  // the message with estado 0.
  await expect.poll(() => sandbox.isOnline('regular'), { timeout: 10_000 }).toBe(false);
  await watcher.emit('personas.desuscribirEstadosPersonas', { idsPersonas: [2] });
  // Comes after the unsubscription, so it must not add a third message.
  await call('personas_cambiarEstadoPersona_Inactivo', session);

  const change = { tipo: 'comando', mensaje: 'cambioEstado', idPersona: 2 };
  expect(await watcher.everythingReceived()).toEqual([
    ...SIGNALS,
    { ...change, estado: 2, enLinea: true },
    { ...change, estado: 0, enLinea: false },
  ]);
});

test('the ledger feeds counters and signals', async () => {
  const session = sandbox.credentials('guest');
  const counters = async () =>
    (await call('notificaciones_getNotificacionesPendientesDePersona', { ...session, version: 4, conBanderas: '1' }))
      .data;
  // Clears what person 7 already has, so that the counts below come from the single notify. It
  // runs before the socket connects, which therefore hears nothing of it.
  markRead(sandbox.world, 7, () => true);
  const phone = await connect(session);
  notify(sandbox.world, [7], { idTipoNotificaciones: 3, id: '9', idPersonaEmite: 1, idRed: 4, idGrupo: 1, bandera: 2 });
  expect(await counters()).toEqual({
    idsNotificacionesPorTipo: { 3: [expect.any(Number)] },
    numNotificacionesPorTipo: { 3: 1 },
    numNotificacionesPorPersona: { 1: 1 },
    numNotificacionesPorRed: { 4: 1 },
    numNotificacionesPorRedGrupo: { '4:1': 1 },
    numNotificacionesPorBandera: { 2: 1 },
  });
  markRead(sandbox.world, 7, ({ id }) => id === '9');
  expect((await counters()).numNotificacionesPorTipo).toEqual({});
  // SIGNALS once for the connection, then its first two again for notify and again for markRead.
  // Reading the counters sends nothing.
  expect(await phone.everythingReceived()).toEqual([...SIGNALS, ...SIGNALS.slice(0, 2), ...SIGNALS.slice(0, 2)]);
});
