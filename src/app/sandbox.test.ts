/*
 * Tries out the test sandbox through the app's own actions and store: pushes and their muting,
 * shortened lists, the check on fixed parameters, and uploads from the test disk. Each test signs
 * in first and then reads the outcome from the store or from the dispatched call.
 */
import { accounts, appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { typeFiles } from '@/features/files/FilesUtils';
import { getUsersInNetGroupToChat } from '@/features/people/actions/users';
import { findPerson } from '@/features/people/usersSlice';
import { files } from '@/platform/files';
import { callServer } from '@/service/callServer';
import { uploadToServer } from '@/service/uploads/uploadToServer';

const { sandbox, signIn } = await appOnSandbox();

/**
 * Acts for the manager outside the signed-in store, so no local action of that store makes the
 * change.
 */
const changeState = (idEstadoPersona: number) =>
  sandbox.callAs('manager', 'personas_setEstadoPersona', { idEstadoPersona });

test('a colleague’s change reaches the store by a push, unless pushes are muted', async () => {
  const { dispatch, getState } = await signIn('regular');
  const state = () => findPerson(getState().users.users, accounts.manager.idPersona)?.estado?.idEstadoPersona;
  // Read before the change, so this answer cannot be what brings the 2.
  await dispatch(getUsersInNetGroupToChat());

  await changeState(2);
  await expect.poll(state).toBe(2);

  sandbox.mutePushes();
  await changeState(3);
  // A push that stays away cannot be polled for; one more answered call gives it time to arrive
  // before the state is checked.
  await dispatch(callServer('login_isValidTOKEN'));
  expect(state()).toBe(2);
});

test('shortened lists keep a person’s names and drop the rest', async () => {
  const { dispatch, getState } = await signIn();
  sandbox.shortenLists();
  await dispatch(getUsersInNetGroupToChat());
  const manager = findPerson(getState().users.users, accounts.manager.idPersona);
  expect(manager?.nombre).toBe('Marta');
  expect(manager).not.toHaveProperty('entorno');
});

// The value has to be present and right: 1 passes, while 0 and a missing parameter are both
// refused.
test.each([
  [{ paraLogin: 1 }, true],
  [{ paraLogin: 0 }, false],
  [{}, false],
])('a fixed parameter sent as %j is accepted: %s', async (params, ok) => {
  const { dispatch } = await signIn();
  expect(await dispatch(callServer('personas_getTextosPoliticaPrivacidad', params))).toMatchObject({ ok });
});

test('a file on the test’s disk is uploaded', async () => {
  const { dispatch } = await signIn();
  // Four plain letters, hence the size of 4 expected below.
  await files.write('/cache/acta.txt', 'Acta');
  const file = { uri: '/cache/acta.txt', fileName: 'año 1.txt' };
  const outcome = await dispatch(uploadToServer('ficheros_uploadFile', { file, tipoFichero: typeFiles.activity }));
  expect(outcome).toMatchObject({ data: { files: { file: { originalFileName: 'año 1.txt', size: 4 } } } });
});
