/*
 * Checks how persons are looked up, sorted, gathered by organisation and read again after pushes.
 * The tests fill the slices through their actions, dispatch a call or a socket message against a
 * fake server, and then compare the store or count the requests. The signed-in person is 7, by the
 * name of Ana.
 */
import { fakeServer, offline } from '@test/fakeServer';
import { signedInStore } from '@test/store';
import { expect, test, vi } from 'vitest';
import { sleep } from '@/core/utils/sleep';
import { userSlice } from '@/features/session/userSlice';
import { leaveSession } from '@/service/leaveSession';
import { manageUserMessages } from '../socket';
import { usersSlice } from '../usersSlice';
import { getUserById, getUsersInNetGroupToMessage, getUserToInvite } from './users';

const BY_IDS = 'personas_getPersonasDeIdsPersonas';
const OWN = 'personas_getDatosPersonaDeIdPersona';
const { actions } = usersSlice;

/**
 * Answers with whichever person is asked for. The name 'Fresh' thus marks a record from the
 * server, as against 'Held' for one from the store.
 */
const fresh = ({ idsPersonas }: Record<string, unknown>) => [{ idPersona: Number(idsPersonas), nombre: 'Fresh' }];

// The last two columns are the name in the answer and the name left in the list. The text '8' must
// find the record with the number 8, and person 9 is answered without joining the list.
test.each([
  ['oneself', 7, false, 'Ana', 'Held'],
  ['a listed person, by an id in text', '8', false, 'Held', 'Held'],
  ['a listed person, forced', 8, true, 'Fresh', 'Fresh'],
  ['a person outside the list', 9, false, 'Fresh', 'Held'],
])('looking up %s', async (_, idPersona, forzar, answered, listed) => {
  const store = await signedInStore();
  const server = fakeServer({ [BY_IDS]: fresh });
  store.dispatch(actions.USERS_GET_USERS_SUCCESS({ users: [{ idPersona: 8, nombre: 'Held' }] }));
  expect(await store.dispatch(getUserById({ idPersona, forzar }))).toMatchObject({ data: { nombre: answered } });
  // `Number` turns the comparison into 1 or 0: a fresh answer takes exactly one request, one from
  // memory takes none.
  expect(server.callsTo(BY_IDS)).toHaveLength(Number(answered === 'Fresh'));
  // While a list is held, a looked-up person must not be kept apart in `sigleUsers` either.
  expect(store.getState().users).toMatchObject({ users: [{ nombre: listed }], sigleUsers: [] });
});

test('without the list a person is kept alone, once; an empty or failed answer keeps nobody', async () => {
  const store = await signedInStore();
  const server = fakeServer({ [BY_IDS]: fresh });
  await store.dispatch(getUserById({ idPersona: 8 }));
  // This asks the server again, because the lookup in memory does not search `sigleUsers`. The
  // second answer must not leave a second entry.
  await store.dispatch(getUserById({ idPersona: 8 }));
  // One answer is a success without a person, the other a failure. Neither may add person 9 or
  // push out person 8.
  for (const answer of [() => [], offline]) {
    server.methods[BY_IDS] = answer;
    await store.dispatch(getUserById({ idPersona: 9 }));
  }
  expect(store.getState().users.sigleUsers).toEqual([{ idPersona: 8, nombre: 'Fresh' }]);
});

test('persons to write to come by messages, organisation, membership and folded name', async () => {
  const store = await signedInStore({ entorno: { idEntorno: 3 } });
  // Person 1 has messages with the signed-in person; the key is 'id' followed by the person's id.
  store.dispatch(userSlice.actions.USER_DEFAULTS_GET_SUCCESS({ ModelMensajesJS2: { mensajesConPersona: { id1: 4 } } }));
  // Zoe leads because of her messages, though she is in organisation 4. Then comes the own
  // organisation, 3: Álvaro and Beatriz are members, with 1 and true counting alike, and Á sorts
  // as A. Abel is no member, so he follows them despite his name, and Aarón of organisation 4 is
  // last.
  const expected = [
    { idPersona: 1, idEntorno: 4, interno: 0, nombreCompleto: 'Zoe' },
    { idPersona: 2, idEntorno: 3, interno: 1, nombreCompleto: 'Álvaro' },
    { idPersona: 3, idEntorno: 3, interno: true, nombreCompleto: 'Beatriz' },
    { idPersona: 4, idEntorno: 3, nombreCompleto: 'Abel' },
    { idPersona: 5, idEntorno: 4, interno: 1, nombreCompleto: 'Aarón' },
  ];
  // Reversed, so that the expected order cannot come from the input. The copy is needed because
  // `reverse` changes the array in place.
  fakeServer({ personas_getPersonasEnRedGrupoConPersonaParaMensajes: () => [...expected].reverse() });
  await store.dispatch(getUsersInNetGroupToMessage());
  expect(store.getState().users.usersToMessage).toEqual(expected);
});

test('the persons to invite name each organisation once', async () => {
  const store = await signedInStore();
  fakeServer({
    // Organisation 4 comes twice and must keep its first place; the person without an organisation
    // must add none.
    personas_getPersonasParaInvitar: () => [...[4, 3, 4].map((idEntorno) => ({ entorno: { idEntorno } })), {}],
  });
  await store.dispatch(getUserToInvite());
  expect(store.getState().users.organizationsToUsersToInvite).toEqual([{ idEntorno: 4 }, { idEntorno: 3 }]);
});

test('a live state gives way to a record that is read after it', async () => {
  const store = await signedInStore();
  const inState = (idPersona: number, idEstadoPersona: number) => ({ idPersona, estado: { idEstadoPersona } });
  fakeServer({ [BY_IDS]: () => [inState(9, 6)] });
  const away = { idEstadoPersona: 7 };
  // Live states come first here, for persons who are in no list yet.
  store.dispatch(actions.USERS_GET_USERS_STATUS({ statusByUser: { 8: away, 9: away, 10: away } }));
  // Person 8 comes with a state, which replaces the live one. Person 10 comes without, so the live
  // one stays. Person 11 had no live state and must not gain an entry.
  store.dispatch(actions.USERS_GET_USERS_SUCCESS({ users: [inState(8, 0), { idPersona: 10 }, inState(11, 1)] }));
  // A single lookup must have the same effect as the list: state 6 replaces the live 7.
  await store.dispatch(getUserById({ idPersona: 9 }));
  expect(store.getState().users.usersGeneralStatus).toEqual({
    8: { idEstadoPersona: 0 },
    9: { idEstadoPersona: 6 },
    10: away,
  });
});

// `reads` holds two numbers of requests: those for persons by id and those for the own record.
// Twenty pushes must come down to two readings, or to none when the person is not held or the
// session has ended.
test.each([
  { when: 'nobody is held', idPersona: 8, listed: false, ends: false, reads: [0, 0] },
  { when: 'the list is loaded', idPersona: 8, listed: true, ends: false, reads: [2, 0] },
  { when: 'it is the own record', idPersona: 7, listed: false, ends: false, reads: [0, 2] },
  { when: 'the session ends meanwhile', idPersona: 7, listed: false, ends: true, reads: [0, 0] },
])('a burst of reload pushes when $when', async ({ idPersona, listed, ends, reads }) => {
  // Fake timers go in before anything is started, so that the delays below run on them and two
  // seconds pass at once.
  vi.useFakeTimers();
  const store = await signedInStore();
  const server = fakeServer({ [BY_IDS]: fresh, [OWN]: () => sleep(50).then(() => ({ idPersona: 7 })) });
  if (listed) store.dispatch(actions.USERS_GET_USERS_SUCCESS({ users: [{ idPersona }] }));
  const message = { tipo: 'persona', subtipo: 'recargarUsuario', data: { idPersona } };
  for (let count = 0; count < 20; count++) manageUserMessages(message, store.getState(), store.dispatch);
  // Ends the session after the burst but before the timers are moved on, so readings that are
  // still waiting must be dropped.
  if (ends) leaveSession('switch');
  await vi.advanceTimersByTimeAsync(2000);
  expect([server.callsTo(BY_IDS).length, server.callsTo(OWN).length]).toEqual(reads);
});
