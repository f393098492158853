import { widgetStorage } from '@/platform/widgetStorage';
import { serviceHost } from '../hosts';
import { read, readFlag, remove, write } from './database';
import {
  type Credentials,
  getSecureUserCredentials,
  removeSecureUserCredentials,
  saveSecureUserCredentials,
} from './secure';
import { setError } from './storedError';

export type CredentialsChange = Omit<Credentials, 'idEntornoPersona'> & { token?: string; idEntorno?: number };

/** Older versions kept the credentials in the key-value store; the next write moves them to the keychain. */
const PLAIN_ENTRY = 'credentials';
/** The keychain outlives a reinstallation, so its entry counts only while this mark is set. */
const LOGGED_MARK = 'isUserLogged';

let userCredentials: Credentials | null = null;
let lastWrite: Promise<unknown> = Promise.resolve();
let wipesBegun = 0;
let wipesEnded = 0;

function inTurn(step: () => Promise<unknown>): Promise<void> {
  const done = lastWrite.then(step);
  lastWrite = done.catch(() => {});
  return done.then(() => {});
}

/** Tells later whether a wipe was running at any moment since this call. */
function watchWipes() {
  const endedBefore = wipesEnded;
  return () => wipesBegun > endedBefore;
}

function keepReadFailure(failure: unknown) {
  const { message, stack } = failure instanceof Error ? failure : new Error(String(failure));
  setError({ ws: 'no_ws_getCredentialsFromStorage', message: { message, stack } });
}

export async function getCredentials(): Promise<Credentials | null> {
  const wasWiped = watchWipes();
  const plain = read<Credentials>(PLAIN_ENTRY) ?? null;
  const secure = await getSecureUserCredentials(keepReadFailure);
  if (wasWiped()) return null;
  return secure && readFlag(LOGGED_MARK) ? secure : plain;
}

/** From memory; the keychain is read only while memory holds none. */
export async function getUserCredentialsToRequest(): Promise<Credentials | null> {
  if (userCredentials) return userCredentials;
  const wasWiped = watchWipes();
  const stored = await getCredentials();
  if (!wasWiped()) userCredentials ??= stored;
  return userCredentials;
}

const merged = (current: Credentials, given: CredentialsChange): Credentials => ({
  TOKEN: given.token || given.TOKEN || current.TOKEN,
  idPersona: given.idPersona || current.idPersona,
  idEntornoPersona: given.idEntorno || current.idEntornoPersona,
  idsEntornosPersona: given.idsEntornosPersona || current.idsEntornosPersona,
  interno: typeof given.interno === 'number' ? given.interno : current.interno,
  SESSION_ID: given.SESSION_ID || current.SESSION_ID,
});

function tellWidget(tell: () => void) {
  try {
    tell();
  } catch {
    // The session does not depend on the widget.
  }
}

/** Merges the change over the current credentials. Calls run one after another; one that meets a wipe is dropped. */
export function setCredentials(change: CredentialsChange): Promise<void> {
  const wasWiped = watchWipes();
  return inTurn(async () => {
    if (wasWiped()) return;
    write(LOGGED_MARK, true);
    // Memory first: after a failed keychain write it holds the only copy of the token.
    const credentials = merged((await getUserCredentialsToRequest()) ?? {}, change);
    if (wasWiped()) return;
    userCredentials = credentials;
    await saveSecureUserCredentials(credentials);
    if (wasWiped()) return;
    const request = { urlBase: serviceHost(), defaultRequestParams: JSON.stringify(credentials) };
    tellWidget(() => widgetStorage.set('dataToWidgetRequest', request));
    remove(PLAIN_ENTRY);
  });
}

/** Memory and the widget forget at once; the keychain does after any write that is under way. */
export function wipeCredentials(): Promise<void> {
  wipesBegun += 1;
  userCredentials = null;
  tellWidget(() => widgetStorage.clear());
  return inTurn(async () => {
    await removeSecureUserCredentials();
    wipesEnded += 1;
  });
}
