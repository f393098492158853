import { t } from '@/i18n';
import { openBrowser } from '@/platform/browser';
import { linking } from '@/platform/linking';
import { showToast } from '../overlays/showToast';

const ALLOWED_SCHEME = /^(https?|mailto|tel):/i;
/** Only a host with a dot may have a port: "sms:600" is a scheme. */
const HOST_FIRST = /^(?:\/\/)?((?:[^\s:/\\?#.]+\.[^\s:/\\?#]+:\d+|[^\s:/\\?#]+)(?:[/?#].*)?)$/;

/** Any other scheme could start an app, read a file or run a script on behalf of whoever wrote the text. */
function outsideAddress(address: string): string | undefined {
  if (ALLOWED_SCHEME.test(address)) return address;
  const withoutScheme = HOST_FIRST.exec(address)?.[1];
  return withoutScheme && `http://${withoutScheme}`;
}

const tellFailure = () => showToast(t('MSG_no_se_pudo_abrir_el_enlace'));

/** Hands an address to the browser, the mail app or the dialler, or tells that it cannot be opened. */
export function openOutside(address: string) {
  const url = outsideAddress(address);
  if (url) linking.openURL(url).catch(tellFailure);
  else tellFailure();
}

/** For a page on a host whose links the system sends to this app. */
export function openInBrowser(address: string | undefined) {
  if (address && /^https?:\/\//i.test(address)) openBrowser(address).catch(tellFailure);
  else tellFailure();
}
