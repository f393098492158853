/*
 * Runs the presence action against the sandbox server: one account changes its state, the other
 * fetches it, and a push then replaces it.
 */
import { accounts, appOnSandbox } from '@test/sandbox';
import { expect, test } from 'vitest';
import { getUsersStatusByIds } from './presence';

const { sandbox, signIn } = await appOnSandbox();
const { idPersona } = accounts.manager;

test('live states are fetched with presence, and a pushed one replaces the whole record', async () => {
  await sandbox.callAs('manager', 'personas_cambiarEstadoPersona_EnLinea', {});
  const { dispatch, getState } = await signIn('regular');
  await dispatch(getUsersStatusByIds({ idsPersonas: String(idPersona) }));
  const state = () => getState().users.usersGeneralStatus[idPersona];
  expect(state()).toEqual(sandbox.person('manager').estado);
  expect(getState().chats.users[idPersona]).toMatchObject({ status: 2 });

  // The pushed record has just these two fields, so `toEqual` fails if anything of the fetched
  // record is merged into it.
  const data = { idPersona, idEstadoPersona: 0 };
  sandbox.push('regular', { tipo: 'persona', subtipo: 'cambioEstadoPersona', data });
  await expect.poll(state).toEqual(data);
});
