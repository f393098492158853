import { t } from '@/i18n';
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

/** Hands an address to the browser, the mail app or the dialler, or tells that it cannot be opened. */
export function openOutside(address: string) {
  const tellFailure = () => showToast(t('MSG_no_se_pudo_abrir_el_enlace'));
  const url = outsideAddress(address);
  if (url) linking.openURL(url).catch(tellFailure);
  else tellFailure();
}
