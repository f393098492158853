/*
 * Checks what a change of personal state sends to the server, and what it then writes to the
 * signed-in user and to the list of persons.
 */
import { fakeServer } from '@test/fakeServer';
import { signedInStore } from '@test/store';
import { expect, test } from 'vitest';
import { usersSlice } from '../usersSlice';
import { setPersonalStatus } from './personalStatus';

/**
 * A previous state equal to the present one is how a disconnection that holds is recorded.
 */
const FORCED = { idEstadoPersona: 5, idEstadoPrevio: 5 };

// Person 7 is the signed-in one and 8 is somebody else; state 5 is a disconnection and 3 is not.
// `sent` tells whether the force flag must reach the server, and `own` what the signed-in user's
// state must become.
test.each([
  { what: 'forcing another state', who: 7, state: 3, force: true, own: { idEstadoPersona: 3 } },
  { what: 'a forced disconnection', who: 7, state: 5, force: true, sent: true, own: FORCED },
  { what: 'a disconnection after hours', who: 7, state: 5, own: { idEstadoPersona: 5 } },
  { what: 'a disconnection in working hours', who: 7, state: 5, working: true, own: FORCED },
  { what: "another person's state", who: 8, state: 5, force: true, sent: true, own: undefined },
])('$what', async ({ who, state, force, working, sent, own }) => {
  const store = await signedInStore({ desconexionDigital: { estaEnHorarioLaboral: working } });
  const server = fakeServer();
  store.dispatch(usersSlice.actions.USERS_GET_USERS_SUCCESS({ users: [{ idPersona: who }] }));
  await store.dispatch(setPersonalStatus({ idEstadoPersona: state, idPersonaEstado: who, forzarDesconexion: force }));
  // The key itself must be absent when the flag is not due; sending it as false would fail here.
  expect('forzarDesconexion' in (server.calls[0]?.params ?? {})).toBe(!!sent);
  // `toEqual` passes over undefined keys, so a previous state that is undefined needs no mention
  // in `own`.
  expect(store.getState().user.user?.estado).toEqual(own);
  expect(store.getState().users.users?.[0]?.estado).toEqual({ idEstadoPersona: state });
});
