import { afterAll, afterEach, beforeEach, expect } from 'vitest';
import { manageSocketMessage } from '@/app/socket/manageSocketMessage';
import { AppConfig } from '@/core/AppConfig';
import type { AppStore } from '@/core/store/store';
import { login } from '@/features/session/actions/signIn';
import { getUserData } from '@/features/session/actions/userData';
import { leaveSession } from '@/service/leaveSession';
import { disconnect, initSocket } from '@/service/socket/socketSession';
import { DEMO_PASSWORD, type Who } from '../sandbox/directory/accounts';
import { startSandbox } from '../sandbox/server';
import { emptyDisk } from './diskInMemory';
import { freshStore } from './store';

export { accounts } from '../sandbox/directory/accounts';

const page = window as unknown as { happyDOM: { setURL(url: string): void } };

function pointAppAt(url: string) {
  const { protocol, hostname, port } = new URL(url);
  const host = { url: `${protocol}//${hostname}`, port: Number(port) };
  page.happyDOM.setURL(url);
  Object.assign(AppConfig, {
    connectionWS: host,
    connectionFiles: host,
    connectionSocket: { ...AppConfig.connectionSocket, ...host },
    connectionWWW: { url },
    connectionAutofirma: { url },
    meetingUrlBase: url,
    publicSiteUrl: url,
    manageableUrlPrefixes: [`${url}/`, `http://enlaces.localhost:${port}/`],
  });
}

/**
 * The real store, actions and socket against a sandbox of the test file's own, which each test finds reset. The app
 * is one person at a time: the others act through `sandbox.callAs`.
 */
export async function appOnSandbox() {
  const sandbox = await startSandbox();
  const earlierUrl = location.href;
  pointAppAt(sandbox.url);
  Object.assign(AppConfig, sandbox.settings);
  let store: AppStore | undefined;

  function leave() {
    store?.dispatch(disconnect());
    store = undefined;
    leaveSession('signOut');
  }

  beforeEach(emptyDisk);
  afterEach(() => {
    leave();
    const crashes = sandbox.crashes();
    sandbox.reset();
    expect(crashes, 'exceptions in the sandbox').toEqual([]);
  });
  afterAll(async () => {
    await sandbox.close();
    page.happyDOM.setURL(earlierUrl);
  });

  /** A new store with that person's session and record, and a socket that already hears pushes. */
  async function signIn(who: Who = 'regular') {
    leave();
    const signedIn = await freshStore();
    store = signedIn;
    const { email } = sandbox.person(who);
    const session = await signedIn.dispatch(login({ email, password: DEMO_PASSWORD, saveData: true }));
    const record = session.ok ? await signedIn.dispatch(getUserData()) : session;
    if (!record.ok) throw new Error(`${email} could not sign in: ${record.failure.text}`);

    await connect();
    return signedIn;
  }

  async function connect() {
    const announced = sandbox.emitted('iniSocket').length;
    await store?.dispatch(initSocket({ onPayload: manageSocketMessage, afterAnnouncement: [] }));
    await expect.poll(() => sandbox.emitted('iniSocket').length, { interval: 5 }).toBeGreaterThan(announced);
  }

  /** Breaks the socket's link. The given function brings it back, with what it has missed. */
  async function breakLink() {
    store?.dispatch(disconnect());
    await expect.poll(() => sandbox.isOnline(Number(store?.getState().user.idPersona)), { interval: 5 }).toBe(false);
    return connect;
  }

  return { sandbox, signIn, breakLink };
}
