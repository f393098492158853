/*
 * Turns the text of an e-mail link into a route with its parameters, or into undefined. The text
 * loses its HTML entities, is parsed as a URL and is then sorted: by its query under the app's own
 * scheme, by host and path on the web. The builders return undefined when a required value is
 * missing, so a caller can try the next with `??`.
 */
import { AppConfig } from '@/core/AppConfig';

export type LandingLink =
  | { route: 'recoverPassword'; params: { x: string } }
  | { route: 'activeUserAccount'; params: { x: string; y: string } }
  | { route: 'quelvaInvitation'; params: { idB64: string } };

function parse(text: string): URL | undefined {
  try {
    return new URL(text);
  } catch {
    return undefined;
  }
}

/** Some mail apps hand an address over as it stood in the HTML. */
export const withoutEntities = (text: string) =>
  text.replace(/&(?:amp|#(\d{1,5})|#x([\da-f]{1,4}));/gi, (_, decimal?: string, hex?: string) => {
    // Both forms give a character code: `&#38;` is 38 and `&#x26;` is 0x26, also 38, so each
    // becomes `&`.
    if (decimal) return String.fromCharCode(Number(decimal));
    return hex ? String.fromCharCode(Number.parseInt(hex, 16)) : '&';
  });

/**
 * Whole host names are compared, so an address that merely starts with one of ours does not pass.
 * A configured entry that cannot be parsed matches nothing.
 */
const isOurHost = ({ hostname }: URL) =>
  [AppConfig.connectionWWW.url, ...AppConfig.manageableUrlPrefixes].some((own) => parse(own)?.hostname === hostname);

/** The platform's pages write a missing value as "undefined". */
function query(url: URL, name: string) {
  const value = url.searchParams.get(name);
  return value && value !== 'undefined' ? value : undefined;
}

function passwordLink(url: URL): LandingLink | undefined {
  const [x, y] = [query(url, 'x'), query(url, 'y')];
  if (!x) return undefined;
  return y ? { route: 'activeUserAccount', params: { x, y } } : { route: 'recoverPassword', params: { x } };
}

const invitationLink = (idB64?: string): LandingLink | undefined =>
  idB64 ? { route: 'quelvaInvitation', params: { idB64 } } : undefined;

/** Where a link of an activation, recovery or invitation e-mail leads. Nothing for any other text. */
export function isVerifiedQuelvaURLWithSpecialRoute(text: string): LandingLink | undefined {
  const url = parse(withoutEntities(text));
  // Here the query alone tells the kinds apart, and `x` wins over `idB64` when both are present.
  if (url?.protocol === 'quelvaapp:') return passwordLink(url) ?? invitationLink(query(url, 'idB64'));
  if (!url || !isOurHost(url)) return undefined;
  if (url.pathname.includes('/recuperarPassword')) return passwordLink(url);
  // The id may contain slashes, so all that follows the prefix is kept: `/invitacionChat/Ab/C1==`
  // gives `Ab/C1==`.
  if (url.pathname.includes('/invitacionChat')) return invitationLink(url.pathname.replace('/invitacionChat/', ''));
  return undefined;
}
