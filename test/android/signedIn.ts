/*
 * Builds a disk that already holds a session, so a phone can start signed in without passing the
 * login.
 */
import type { Who } from '../../sandbox/directory/accounts';
import type { Sandbox } from '../../sandbox/server';
import { createDisk } from './modules';

/** What a sign-in leaves on the phone, but for the cached record. */
export function diskOf(sandbox: Sandbox, who: Who) {
  const disk = createDisk();
  const credentials = sandbox.credentials(who);
  const { idPersona, idEntornoPersona, interno } = credentials;
  disk.secrets.set('credentials', JSON.stringify(credentials));
  // The flag stays a boolean, while the three ids are stored as one JSON string.
  const stored = { isUserLogged: true, userLogged: JSON.stringify({ idPersona, idEntornoPersona, interno }) };
  disk.stores.set('mmkv.default', new Map(Object.entries(stored)));
  return disk;
}
