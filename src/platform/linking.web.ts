import type { Links } from './linking';
import { createListeners } from './listeners';
import { expose } from './twins';

export type LinkingTwin = {
  opened: string[];
  /** The schemes that other apps on this phone handle, without the colon. */
  installedSchemes: string[];
  initialURL: string | null;
  /** A link arrives while the app runs. */
  receive(url: string): void;
};

const BROWSER_SCHEMES = ['http', 'https', 'mailto', 'tel', 'sms'];

/** A landing link carries a secret, so it does not stay in the address bar or the history. */
function takeLandingLink(): string | null {
  const { href, pathname } = location;
  if (!/^\/(recuperarPassword|invitacionChat\/)/.test(pathname)) return null;
  history.replaceState(null, '', '/');
  return href;
}

const listeners = createListeners<string>();
const twin = expose('linking', {
  opened: [],
  // The sandbox plays the signing app.
  installedSchemes: ['afirma'],
  initialURL: takeLandingLink(),
  receive: listeners.emit,
});

export const linking: Links = {
  async openURL(url) {
    const scheme = /^([a-z][a-z\d+.-]*):/i.exec(url)?.[1]?.toLowerCase() ?? '';
    if (BROWSER_SCHEMES.includes(scheme)) window.open(url, '_blank', 'noopener,noreferrer');
    else if (!twin.installedSchemes.includes(scheme)) {
      throw Object.assign(new Error(`No app handles "${scheme}:" addresses`), { code: 'EUNSPECIFIED' });
    }
    twin.opened.push(url);
  },
  openSettings: async () => void twin.opened.push('app-settings:'),
  initialURL: async () => twin.initialURL,
  subscribe: listeners.add,
};
