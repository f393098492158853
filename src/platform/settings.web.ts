import { isIOS } from './os';
import type { Settings } from './settings';

/** What the sandbox writes into the page that it serves. */
export type PageSettings = Partial<
  Pick<
    Settings,
    | 'appRegister'
    | 'bearerAuthentication'
    | 'companyName'
    | 'guestLegalNotice'
    | 'idsUsersBoss'
    | 'idsUsersDevelopers'
    | 'signingLibrary'
    | 'urlAndroidStore'
    | 'urlAppleStore'
  >
>;

declare global {
  interface Window {
    quelvaSettings?: PageSettings;
  }
}

const { origin, protocol, hostname, port } = location;
const sandbox = { url: `${protocol}//${hostname}`, port: Number(port) || (protocol === 'https:' ? 443 : 80) };
// On iOS the app adds no port to the host of its calls, so a page that poses as iOS needs it in the address.
const calls = isIOS ? { ...sandbox, url: origin } : sandbox;

export const settings: Settings = {
  appRegister: '',
  bearerAuthentication: '',
  companyName: '',
  guestLegalNotice: '',
  idsUsersBoss: [],
  idsUsersDevelopers: [],
  signingLibrary: '',
  urlAndroidStore: '',
  urlAppleStore: '',
  ...window.quelvaSettings,
  profile: 'production',
  backgroundImage: `${origin}/todayLowPhoto`,
  phoneApp: { appStoreId: '', playStoreId: 'quelva.phone' },
  audioRoomsApp: { appStoreId: '', playStoreId: 'quelva.audiorooms' },
  meetingApp: { appStoreId: '', playStoreId: 'quelva.meeting', activity: '' },
  idVotacion: 'islas',
  passwordApp: { appStoreId: '', playStoreId: 'quelva.pass' },
  islandsSite: { spanish: `${origin}/islas`, other: `${origin}/islas/en` },
  meetingUrlBase: origin,
  publicSiteUrl: origin,
  manageableUrlPrefixes: [`${origin}/`, `http://enlaces.localhost:${sandbox.port}/`],
  spacerImageUrl: `${origin}/spacer.gif`,
  connectionWS: calls,
  connectionSocket: sandbox,
  connectionFiles: calls,
  connectionWWW: { url: origin },
  signingApp: { appStoreId: '', playStoreId: 'quelva.signing' },
  connectionAutofirma: { url: origin },
};
