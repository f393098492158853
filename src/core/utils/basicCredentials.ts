/*
 * Passes on just the token and person id from the store.
 */
import { getUserBasicCredentialFromStore } from '@/core/store/selectors';

export function getBasicCredentials() {
  const { token, idPersona } = getUserBasicCredentialFromStore();
  return { token, idPersona };
}
