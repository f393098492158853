/*
 * Narrows what the store's selector gives to the token and the person's id.
 */
import { getUserBasicCredentialFromStore } from '@/app/store/selectors';

export function getBasicCredentials() {
  const { token, idPersona } = getUserBasicCredentialFromStore();
  return { token, idPersona };
}
