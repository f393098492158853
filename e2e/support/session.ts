import type { Page } from '@playwright/test';
import type { Who } from '../../sandbox/directory/accounts';
import type { Sandbox } from '../../sandbox/server';

/** An empty page of the app's origin gives access to its storage, and leaves nothing in the log of calls. */
async function openEmptyPage(page: Page, sandbox: Sandbox) {
  const empty = `${sandbox.url}/empty`;
  if (page.url() === empty) return;
  await page.route(empty, (route) => route.fulfill({ contentType: 'text/html', body: '' }), { times: 1 });
  await page.goto(empty);
}

export async function wipeStorage(page: Page, sandbox: Sandbox, storageTypes: string) {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Storage.clearDataForOrigin', { origin: sandbox.url, storageTypes });
  await devtools.detach();
}

/** Ends the app and wipes what it stored: as good as a new phone, and cheaper, since its code stays compiled. */
export async function wipePhone(page: Page, sandbox: Sandbox) {
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  await openEmptyPage(page, sandbox);
  await page.evaluate(() => sessionStorage.clear());
  await wipeStorage(page, sandbox, 'cookies,file_systems,indexeddb,local_storage');
}

/** Leaves on the device what a sign-in leaves there, but for the cached record. The app is not loaded. */
export async function storeSession(page: Page, sandbox: Sandbox, who: Who) {
  const credentials = sandbox.credentials(who);
  const { idPersona, idEntornoPersona, interno } = credentials;
  await openEmptyPage(page, sandbox);
  await page.evaluate((entries) => void Object.assign(localStorage, entries), {
    'quelva-secure:credentials': JSON.stringify(credentials),
    'quelva:isUserLogged': 'true',
    'quelva:userLogged': JSON.stringify({ idPersona, idEntornoPersona, interno }),
  });
  return credentials;
}

/** Leaving the app and coming back makes one call of each presence, from any screen. */
export const leaveAndReturn = (page: Page) =>
  page.evaluate(() => {
    window.quelva.appState.set('background');
    window.quelva.appState.set('active');
  });
