/*
 * Opens the sign-in screens as nobody, taking the keys they are given from links in mails held by
 * the sandbox. The remaining rows need no parameters.
 */
import { demoInvitations } from '../../../sandbox/features/signIn/guestInvitations';
import { demoReminders } from '../../../sandbox/features/signIn/reminders';
import type { Sandbox } from '../../../sandbox/server';
import type { Rows } from '../row';

/**
 * Reads the first mail listed for the address; callers pick the query key or the last path segment
 * out of its link.
 */
const linkTo = (sandbox: Sandbox, email: string) => new URL(sandbox.mails(email)[0]?.link ?? '');
const keyFor = (sandbox: Sandbox, who: number) =>
  linkTo(sandbox, sandbox.person(who).email).searchParams.get('x') ?? '';
const landing = { handleDoLoginAfterActiveAccount() {} };

export const session = {
  login: { as: 'nobody' },
  passwordReset: { as: 'nobody' },
  activeUserAccount: {
    as: 'nobody',
    params: ({ sandbox }) => ({ ...landing, x: keyFor(sandbox, demoReminders.activation), y: '1' }),
  },
  recoverPassword: { as: 'nobody', params: ({ sandbox }) => ({ ...landing, x: keyFor(sandbox, demoReminders.valid) }) },
  quelvaInvitation: {
    as: 'nobody',
    // The invitation's code is the last segment of the link's path: /a/b/c would give c.
    params: ({ sandbox }) => ({
      ...landing,
      idB64: linkTo(sandbox, demoInvitations.open).pathname.split('/').at(-1) ?? '',
    }),
  },
  scanner: { as: 'nobody', params: () => ({ setQRCode() {} }) },
  initialAssistant: { as: 'newcomer' },
  security: {},
  sessions: {},
  myPayroll: {},
} satisfies Rows;
