import { filesHost, serviceHost, webHost } from '../hosts';
import { getBasicCredentials } from './basicCredentials';

const TOKEN_MARK = '__TOKEN__';

/** A scheme, a plain host and a port. Not `URL`, as picture loaders read a name or a backslash in front otherwise. */
const ORIGIN = /^https?:\/\/[\w.-]+(:\d+)?(?=\/|$)/i;
const USUAL_PORT = /^(https:.+):443$|^(http:.+):80$/;
/** The start of an address inside another one, to which a redirection could lead. */
const NESTED = /([:=]|%(25)*3a)(\/|\\|%(25)*(2f|5c)){2}/i;

const originOf = (url: string) => ORIGIN.exec(url)?.[0].toLowerCase().replace(USUAL_PORT, '$1$2');

/** Whether the token stays with the hosts that every call gives it to. People can write a picture's address themselves. */
function staysWithUs(url: string) {
  const origin = originOf(url);
  const beforeMark = url.slice(origin?.length, url.indexOf(TOKEN_MARK));
  return !!origin && [serviceHost(), filesHost(), webHost()].map(originOf).includes(origin) && !NESTED.test(beforeMark);
}

/** Puts the token into a picture's address of the platform. Any other keeps the mark. */
export const fillToken = (url: string, token: string) =>
  url.includes(TOKEN_MARK) && staysWithUs(url) ? url.replace(TOKEN_MARK, () => token) : url;

/** Puts the session token into a picture's address. Without a session the mark stays, to be filled later. */
export function normalizeQuelvaUrlImage<Url extends string | null | undefined>(url: Url): Url | string {
  if (!url?.includes(TOKEN_MARK)) return url;
  const { token } = getBasicCredentials();
  return token ? fillToken(url, token) : url;
}
