import type { Page } from '@playwright/test';
import type { Who } from '../../sandbox/directory/accounts';
import type { Sandbox } from '../../sandbox/server';

/** Leaves on the device what a sign-in leaves there, but for the cached record. The app is not loaded. */
export async function storeSession(page: Page, sandbox: Sandbox, who: Who) {
  const credentials = sandbox.credentials(who);
  const { idPersona, idEntornoPersona, interno } = credentials;
  // An empty page of the app's origin gives access to its storage, and leaves nothing in the log of calls.
  const empty = `${sandbox.url}/empty`;
  await page.route(empty, (route) => route.fulfill({ contentType: 'text/html', body: '' }), { times: 1 });
  await page.goto(empty);
  await page.evaluate((entries) => void Object.assign(localStorage, entries), {
    'quelva-secure:credentials': JSON.stringify(credentials),
    'quelva:isUserLogged': 'true',
    'quelva:userLogged': JSON.stringify({ idPersona, idEntornoPersona, interno }),
  });
  return credentials;
}
