/*
 * Follows a session through its life: signing in, reading and caching the person, starting again
 * from the cache, expiring and signing out. The tests dispatch the actions against a fake server,
 * then look at the store, the stored credentials and cache, and the calls made. Several leave an
 * action running and move the clock, because they check how overlapping actions wait for each
 * other.
 */
import { emptyDisk } from '@test/diskInMemory';
import { fakeServer, never, offline, refusal } from '@test/fakeServer';
import { freshStore, session, signedInStore } from '@test/store';
import { beforeEach, expect, test, vi } from 'vitest';
import { createAppStore } from '@/app/store/createStore';
import { serviceHost } from '@/core/hosts';
import { getUserData as cachedPerson, getCredentials, setNeedDestroyDatabase, setUserData } from '@/core/LocalStore';
import * as navigation from '@/core/navigation/navigation';
import { copiesFolder } from '@/core/storage/ownFiles';
import { unsentFolder, unsentStore } from '@/core/storage/unsent';
import { resetStates } from '@/core/store/resetStates';
import { sleep } from '@/core/utils/sleep';
import { existsLocalFile } from '@/features/files/localFiles';
import { files } from '@/platform/files';
import { launch } from './launch';
import { login } from './signIn';
import { finishPendingSignOut, logout } from './signOut';
import { getUserData } from './userData';
import { checkAppVersion } from './version';

const PERSON = 'personas_getDatosPersonaDeIdPersona';
const account = { email: 'bea@example.org', password: 'p', saveDataForce: true };
const signedIn = { TOKEN: 'new-token', SESSION_ID: 'new-session', persona: { idPersona: 8, idEntorno: 4 } };

beforeEach(() => {
  // The clock stands still unless a test moves it, so waits of seconds cost no real time.
  vi.useFakeTimers();
});

// After the name come the answer, whether the sign-in succeeds, and the token left in storage. A
// pending second factor succeeds but stores no token; `idEntorno: 0` counts as no environment and
// fails.
test.each([
  ['a plain sign-in', signedIn, true, 'new-token'],
  ['a first step that needs the second factor', { ...signedIn, necesitaDobleFactor: 1 }, true, undefined],
  ['a person without an environment', { ...signedIn, persona: { idPersona: 8, idEntorno: 0 } }, false, undefined],
])('%s', async (_, answer, ok, storedToken) => {
  const store = await freshStore();
  fakeServer({ login_login: () => answer });
  expect((await store.dispatch(login(account))).ok).toBe(ok);
  expect((await getCredentials())?.TOKEN).toBe(storedToken);
});

test("the dock's picture carries the token in memory, never in the cache", async () => {
  const store = await signedInStore();
  const dock = { perfil: { visible: true }, telefono: { visible: true } };
  fakeServer({
    [PERSON]: () => ({ idPersona: 7, urlImagen: `${serviceHost()}/p?t=__TOKEN__`, dock, idsEntornosPersona: [3, 4] }),
  });
  await store.dispatch(getUserData());
  // Each entry gains its key as `id`, and the `visible: true` sent for `telefono` ends as false
  // for this record.
  expect(store.getState().user.user?.dock).toEqual({
    perfil: { id: 'perfil', visible: true, urlImagen: `${serviceHost()}/p?t=${session.token}` },
    telefono: { id: 'telefono', visible: false },
  });
  // What is cached keeps the placeholder, so the session's token isn't written with the picture.
  expect(cachedPerson()?.dock?.perfil?.urlImagen).toBe(`${serviceHost()}/p?t=__TOKEN__`);
  // The list [3, 4] is stored with the credentials as the text "3,4".
  expect((await getCredentials())?.idsEntornosPersona).toBe('3,4');
});

// The last column is `dropOnRefusal`. With it set, the 403 empties the record but the 503 doesn't;
// the 429 comes without it and keeps the person.
test.each([
  ['no connection', true, offline, true],
  ['a busy server', true, () => refusal('Ocupado', 503), true],
  ['an empty answer', true, () => null, true],
  ['a refusal at the start', false, () => refusal('Persona dada de baja', 403), true],
  ['a refusal later on', true, () => refusal('Demasiadas peticiones', 429), false],
])('%s keeps the person: %s', async (_, kept, answer, dropOnRefusal) => {
  const store = await signedInStore();
  fakeServer({ [PERSON]: answer });
  await store.dispatch(getUserData({ dropOnRefusal }));
  expect(!!store.getState().user.user).toBe(kept);
});

/**
 * A picture that is a number, environments given as text, a missing id, and no object at all.
 */
const unsound: unknown[] = [{ idPersona: 7, urlImagen: 5 }, { idPersona: 7, idsEntornosPersona: '1' }, {}, 'Ana'];

test.each(unsound)('the record %j is a failure, and is never cached', async (record) => {
  const store = await signedInStore();
  // Cached beforehand, to show that an unsound record neither replaces nor clears an earlier one.
  setUserData({ idPersona: 7, nombre: 'Ana' });
  fakeServer({ [PERSON]: () => record });
  expect((await store.dispatch(getUserData())).ok).toBe(false);
  expect([cachedPerson()?.nombre, store.getState().user.user?.nombre]).toEqual(['Ana', 'Ana']);
});

test('a start with an unreadable cache asks the server for the person', async () => {
  await signedInStore();
  // A number in place of the address makes the cached record unreadable, so `launch` can't resume
  // from it. `JSON.parse` lets the wrong type past the compiler.
  setUserData(JSON.parse('{"idPersona":7,"dock":{"perfil":{"urlImagen":5}}}'));
  // A new store acts as a restarted app: memory is gone, while LocalStore keeps its contents.
  const store = createAppStore();
  const resetTo = vi.spyOn(navigation, 'resetTo').mockImplementation(() => {});
  const healed = { idPersona: 7, nombre: 'Ana', apellido1: 'Ruiz', aceptaPoliticaPrivacidad: 1 };
  fakeServer({ login_isValidTOKEN: () => ({ validTOKEN: true }), [PERSON]: () => healed });
  // Without a cached person `launch` waits for an allowed version, so it would hang without this
  // check.
  void store.dispatch(checkAppVersion());
  await store.dispatch(launch(new AbortController().signal));
  expect(resetTo).toHaveBeenLastCalledWith('home');
  expect(cachedPerson()).toEqual(healed);
});

test('signing out waits 3 s at most for push, and a late record brings nothing back', async () => {
  const store = await signedInStore();
  const server = fakeServer({
    android_deleteDevice: never,
    // Answers at 4000 ms, well into the sign-out, and must then reach neither the cache nor the
    // store.
    [PERSON]: () => sleep(4000).then(() => ({ idPersona: 7 })),
  });
  void store.dispatch(getUserData());
  await vi.advanceTimersByTimeAsync(10);
  void store.dispatch(logout('signOut'));
  // In all 4610 ms: past the 3 s given to the push call and past the late record.
  await vi.advanceTimersByTimeAsync(4600);
  expect(server.calls.map(({ method }) => method)).toEqual([PERSON, 'android_deleteDevice', 'salir']);
  // The credentials are gone by now, yet `salir` still went out with the id of the ended session.
  expect(server.callsTo('salir')[0]?.body).toEqual({
    sessionID: session.SESSION_ID,
    transactionID: expect.any(String),
  });
  expect([await getCredentials(), cachedPerson(), store.getState().user.user]).toEqual([null, undefined, null]);
});

test.each([
  ['chosen', true, 0],
  ['expired', false, 1],
])('a sign-in right after a %s end waits for the wipe', async (_, chosen, draftsLeft) => {
  const store = await signedInStore();
  fakeServer({ login_login: () => signedIn });
  const drafts = unsentStore('draft');
  drafts.set(7, 'a', {});
  // The flag marks an end the person chose, and the wipe then takes the draft too. After an expiry
  // the draft stays, hence 0 against 1 left.
  if (chosen) setNeedDestroyDatabase();
  void store.dispatch(finishPendingSignOut());
  // The sign-in waits for the running sign-out, so the clock has to move while both are awaited.
  await Promise.all([store.dispatch(login(account)), vi.advanceTimersByTimeAsync(5000)]);
  // A wipe that came after the sign-in would have taken this token as well.
  expect((await getCredentials())?.TOKEN).toBe('new-token');
  expect(drafts.all(7)).toHaveLength(draftsLeft);
});

test('an expired session takes the copies of files with it, and spares those of unsent writing', async () => {
  const store = await signedInStore();
  fakeServer({});
  // Emptied before the two files are written, so nothing from another test affects the result.
  emptyDisk();
  const paths = [`${copiesFolder()}/7/plano.pdf`, `${unsentFolder()}/nota.aac`];
  for (const path of paths) await files.write(path, 'x', 'utf8');
  await Promise.all([store.dispatch(logout('expired')), vi.advanceTimersByTimeAsync(5000)]);
  expect(await Promise.all(paths.map(existsLocalFile))).toEqual([false, true]);
});

test('a window that reopens in the middle of a sign-out lets it finish, and shows the login', async () => {
  const store = await signedInStore();
  setUserData({ idPersona: 7 });
  const server = fakeServer({ apps_checkVersion: () => ({ version: '1' }) });
  const resetTo = vi.spyOn(navigation, 'resetTo');
  void store.dispatch(finishPendingSignOut());
  // Resets the store while the sign-out is still running, as a reopened window finds it.
  store.dispatch(resetStates());
  void store.dispatch(launch(new AbortController().signal));
  await vi.advanceTimersByTimeAsync(1200);
  void store.dispatch(checkAppVersion());
  await vi.advanceTimersByTimeAsync(5000);
  // The version is asked for 1200 ms in, after both sign-out calls. No token check follows,
  // because no credentials are left to check.
  expect(server.calls.map(({ method }) => method)).toEqual(['android_deleteDevice', 'salir', 'apps_checkVersion']);
  expect(resetTo.mock.calls.map(([route]) => route)).toEqual(['login']);
});

test('a version check that is answered with nothing keeps nobody waiting', async () => {
  const store = await freshStore();
  fakeServer({ apps_checkVersion: () => null });
  await store.dispatch(checkAppVersion());
  // An empty answer must still leave a value here, since `launch` waits for one before it shows
  // the login.
  expect(store.getState().app.version).not.toBeNull();
});
