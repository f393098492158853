import type { WebCookies } from './webCookies';

function write(pair: string, ...attributes: (string | false | undefined)[]) {
  // biome-ignore lint/suspicious/noDocumentCookie: the cookie store of newer browsers exists on https only
  document.cookie = [pair, 'path=/', ...attributes].filter(Boolean).join('; ');
}

/** A page may set cookies for its own site only, which is the one that the sandbox is. */
export const webCookies: WebCookies = {
  async set(_site, { name, value, expires, secure }) {
    write(`${name}=${value}`, `expires=${expires.toUTCString()}`, secure && 'secure');
  },
  async clear() {
    for (const pair of document.cookie.split('; ').filter(Boolean))
      write(`${pair.split('=')[0]}=`, `expires=${new Date(0).toUTCString()}`);
  },
};
