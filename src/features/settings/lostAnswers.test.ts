/*
 * Runs linking and unlinking through the shared tests for lost answers, on a sandbox server. Each
 * entry gives the action to press and a way to read what the server holds.
 */
import { testLostAnswers } from '@test/lostAnswers';
import { accounts, appOnSandbox } from '@test/sandbox';
import { DEMO_PASSWORD } from '../../../sandbox/directory/accounts';
import { associateAccount, disassociateAccount } from './accounts/linkedAccounts';

/**
 * Awaited at the top level, so the app is ready before the tests are registered.
 */
const app = await appOnSandbox();

testLostAnswers(app, [
  {
    method: 'personas_asociarOtraPersona',
    press: () => associateAccount({ email: accounts.readOnly.email, password: DEMO_PASSWORD }),
    // Counts the links in the sandbox itself, not in the app's store, so it shows what the server
    // really did.
    held: async () => app.sandbox.person('regular').linkedTo.size,
  },
  {
    method: 'personas_desasociarOtraPersona',
    who: 'manager',
    press: () => disassociateAccount({ idOtraPersona: accounts.linked.idPersona }),
    held: async () => app.sandbox.person('manager').linkedTo.size,
  },
]);
