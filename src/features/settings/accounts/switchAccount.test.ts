/*
 * Checks where a switch ends when the other person's record loads and when it is refused. In both
 * cases the stored credentials and the loaded record must name the same person.
 */
import { fakeServer, refusal } from '@test/fakeServer';
import { session, signedInStore } from '@test/store';
import { expect, test } from 'vitest';
import { getCredentials } from '@/core/LocalStore';
import { switchAccount } from './switchAccount';

const PERSON = 'personas_getDatosPersonaDeIdPersona';

test.each([
  [9, 'switched', 9],
  [13, 'failed', 7],
])('a switch to person %i has %s', async (other, result, endsAs) => {
  const store = await signedInStore();
  // Only 13 is refused, so the undo can still load the former person, 7.
  fakeServer({ [PERSON]: ({ idPersona }) => (idPersona === '13' ? refusal('No') : { idPersona: Number(idPersona) }) });
  // The id goes in as text, yet the credentials below must hold a number. The token is the same
  // after both outcomes.
  expect(await store.dispatch(switchAccount(String(other)))).toBe(result);
  expect(await getCredentials()).toMatchObject({ TOKEN: session.token, idPersona: endsAs });
  expect(store.getState().user.user?.idPersona).toBe(endsAs);
});
