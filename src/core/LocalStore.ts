import { device } from '@/platform/device';
import { AppConfig } from './AppConfig';
import { isSoundPerson } from './isSoundPerson';
import type { PersonRecord } from './records';
import { wipeCredentials } from './storage/credentials';
import { read, readNumber, readText, remove, removeAll, removeAllBut, write } from './storage/database';
import { isUnsent } from './storage/unsent';

export { getCredentials, getUserCredentialsToRequest, setCredentials } from './storage/credentials';
export { initDatabase } from './storage/database';
export type { Credentials } from './storage/secure';
export { clearError, getError, type StoredErrorRecord, setError } from './storage/storedError';

// The wipe

/** Forgets everything but the PIN. A session that expired by itself passes `keepWriting` to spare what is unsent. */
export async function clearDatabase({ keepWriting = false }: { keepWriting?: boolean } = {}) {
  if (keepWriting) removeAllBut(isUnsent);
  else removeAll();
  await wipeCredentials();
}

/**
 * What belongs to the phone or to the session, which goes on under the other account. The list is here, since a feature
 * that nobody has opened yet could not have named its own.
 */
const KEPT_AT_SWITCH = [
  'isUserLogged',
  'user',
  'userLogged',
  'deviceToken',
  'isActiveFingerprint',
  'userAgent',
  'needDestroy',
  'lastTimeGetQuelvaImage',
  'currentMovie',
  'hideInfoLogin',
];

/** After an account switch. What is unsent stays: it is filed by person, and waits for theirs to return. */
export const forgetFormerPerson = () => removeAllBut((key) => isUnsent(key) || KEPT_AT_SWITCH.includes(key));

export const setNeedDestroyDatabase = () => write('needDestroy', Date.now());

/** Answers true once. */
export function getNeedDestroyDatabase() {
  const asked = Boolean(readNumber('needDestroy'));
  remove('needDestroy');
  return asked;
}

// The person and the device

export type UserLogged = { idPersona?: number; idEntornoPersona?: number; interno?: number };

/** A cached record that the app cannot start with is dropped, so that the server is asked instead. */
export function getUserData(): PersonRecord | undefined {
  const cached = read('user');
  if (isSoundPerson(cached)) return cached;
  remove('user');
}

export const setUserData = (user: PersonRecord) => write('user', user);
export const getUserLogged = () => read<UserLogged>('userLogged') ?? {};
export const setUserLogged = (login: { idPersona?: number; idEntorno?: number; interno?: number }) =>
  write('userLogged', { idPersona: login.idPersona, idEntornoPersona: login.idEntorno, interno: login.interno });
export const getDeviceToken = () => readText('deviceToken');
export const setDeviceToken = (token: string) => write('deviceToken', token);

// Also kept in memory, or the call that closes the session would write it back after the wipe.
let userAgent: string | undefined;

export async function getUserAgent() {
  userAgent ||= readText('userAgent');
  if (!userAgent) {
    userAgent = await device.userAgent().catch(() => '');
    if (userAgent) write('userAgent', userAgent);
  }
  return `${userAgent || 'Unknown'} (${AppConfig.appName})`;
}
