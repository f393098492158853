import { secureStore } from '@/platform/secureStore';

/** The session, as every request carries it. */
export type Credentials = {
  TOKEN?: string;
  idPersona?: number;
  idEntornoPersona?: number;
  /** One id after the login; the ids joined by "," once the person's data are loaded. */
  idsEntornosPersona?: number | string;
  /** 0 or 1. */
  interno?: number;
  SESSION_ID?: string;
};

const CREDENTIALS = 'credentials';
const PIN = 'pinCode';

// No failure of the keychain escapes from here: a write gives it as its result, a removal gives null.
const saved = (writing: Promise<void>): Promise<unknown> =>
  writing.then(
    () => true,
    (failure) => failure,
  );
const removed = (removal: Promise<void>) =>
  removal.then(
    () => true,
    () => null,
  );

export async function getSecureUserCredentials(onFailure?: (failure: unknown) => void): Promise<Credentials | null> {
  const text = await secureStore.get(CREDENTIALS).catch(onFailure ?? (() => {}));
  try {
    return text ? JSON.parse(text) : null;
  } catch {
    // Not told to `onFailure`: a parser's message quotes the text, token and all.
    return null;
  }
}

export const saveSecureUserCredentials = (credentials: Credentials) =>
  saved(secureStore.set(CREDENTIALS, JSON.stringify(credentials), 'always'));
export const removeSecureUserCredentials = () => removed(secureStore.remove(CREDENTIALS));

export const getPinCode = async () => (await secureStore.get(PIN).catch(() => null)) || undefined;
export const setPinCode = (pin: string) => saved(secureStore.set(PIN, pin, 'whenUnlocked'));
export const removePinCode = () => removed(secureStore.remove(PIN));
