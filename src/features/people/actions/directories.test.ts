// @vitest-environment-options { "settings": { "fetch": { "disableSameOriginPolicy": true } } }
import { signedInStore } from '@test/store';
import { expect, onTestFinished, test, vi } from 'vitest';
import { setCredentials } from '@/core/LocalStore';
import { accounts } from '../../../../sandbox/directory/accounts';
import { startSandbox } from '../../../../sandbox/server';
import { getRelatedUsers, getUsersByIds, getUsersInNetGroupToMessage, getUserToInvite } from './users';

const { manager, regular, blocked, deregistered } = accounts;

test("the lists that no screen shows yet understand the sandbox's answers", async () => {
  // The sandbox is closed through `onTestFinished`, which also runs when an expectation fails
  // halfway.
  const sandbox = await startSandbox();
  onTestFinished(() => sandbox.close());
  // The real `fetch` has to be taken before the stub replaces it, or the stub would call itself
  // without end.
  const { fetch } = globalThis;
  // Keeps the path of the requested address alone and puts it behind the sandbox's own, so the
  // app's calls land there.
  vi.stubGlobal('fetch', (url: string, request: RequestInit) => fetch(sandbox.url + new URL(url).pathname, request));
  // The sandbox's names for the token and the organisation are changed here to the ones that the
  // store and `setCredentials` take.
  const { TOKEN: token, idEntornoPersona: idEntorno, ...session } = sandbox.credentials('manager');
  const { dispatch, getState } = await signedInStore({ entorno: { idEntorno } });
  await setCredentials({ ...session, token, idEntorno });

  // The id in the middle belongs to nobody: three ids must bring two records, in the order asked
  // for and without a gap.
  const idsPersonas = `${regular.idPersona},999999,${blocked.idPersona}`;
  expect(await dispatch(getUsersByIds({ idsPersonas }))).toMatchObject({
    data: [{ email: regular.email }, { email: blocked.email }],
  });
  // `getUsersByIds` has no `store` step, so the slice must be untouched.
  expect(getState().users.sigleUsers).toEqual([]);

  await Promise.all([dispatch(getUsersInNetGroupToMessage()), dispatch(getUserToInvite())]);
  const { usersToMessage, organizationsToUsersToInvite } = getState().users;
  const emails = usersToMessage?.map(({ email }) => email);
  expect(emails).toContain(regular.email);
  for (const { email } of [manager, blocked, deregistered]) expect(emails).not.toContain(email);
  const organizations = organizationsToUsersToInvite.map((each) => each.idEntorno);
  expect(organizations).toHaveLength(2);
  // Sorting groups the persons by organisation, so with two organisations the first and the last
  // person must stand for them in the same order as the invitation list.
  expect([usersToMessage?.[0]?.idEntorno, usersToMessage?.at(-1)?.idEntorno]).toEqual(organizations);

  expect(await dispatch(getRelatedUsers())).toMatchObject({
    data: { total: emails?.length, users: { length: emails?.length } },
  });
});
