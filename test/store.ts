import { createAppStore } from '@/app/store/createStore';
import { clearDatabase, initDatabase, setCredentials } from '@/core/LocalStore';
import type { PersonRecord } from '@/core/records';
import { userSlice } from '@/features/session/userSlice';
import { leaveSession } from '@/service/leaveSession';

export const session = { token: 'secret-token', idPersona: 7, SESSION_ID: 'secret-session' };

/** The app as it is after its first start: nothing stored, nobody signed in, nothing left of an earlier test. */
export async function freshStore() {
  initDatabase();
  leaveSession('signOut');
  await clearDatabase();
  return createAppStore();
}

export async function signedInStore(person: PersonRecord = {}) {
  const store = await freshStore();
  await setCredentials({ ...session, idEntorno: 3, idsEntornosPersona: 3, interno: 1 });
  const user = { idPersona: session.idPersona, nombre: 'Ana', apellido1: 'Ruiz', email: 'ana@example.org', ...person };
  store.dispatch(userSlice.actions.USER_GET_DATA_SUCCESS({ ...session, user }));
  return store;
}
