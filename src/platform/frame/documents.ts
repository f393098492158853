/** A page of our own. Its script is given as text and speaks to the app through the global `host` (a `PageHost`). */
export type OwnPage = {
  body: string;
  style: string;
  script: string;
  /** Policy directives for a page that needs more than pictures, such as "connect-src https:". */
  allow?: string;
  /** On a phone the page has this address, with its cookies and storage. In a browser it has none. */
  base?: string;
};

/** What the script of an own page finds under the name `host`. */
export type PageHost<In = unknown, Out = unknown> = {
  post(message: Out): void;
  /** What the listener returns, or resolves to, is the answer to a request. */
  listen(listener: (message: In) => unknown): void;
  /** Reports an address as a navigation. A browser cannot report assignments to `location`; Android does. */
  navigate(url: string): void;
};

const head = (directives: string) =>
  '<!doctype html><meta charset="utf-8">' +
  `<meta http-equiv="Content-Security-Policy" content="default-src 'none'; img-src * data: blob:; ` +
  `form-action 'none'; base-uri 'none'; ${directives}">` +
  '<meta name="referrer" content="no-referrer">' +
  '<meta name="viewport" content="width=device-width, initial-scale=1">';

/** The page's end of the channel. It is text, as the phone's engine cannot give back the source of a function. */
const hostScript = (key: string) => `
const host = (() => {
  const phone = window.ReactNativeWebView;
  const app = window.parent;
  const send = (fields) => {
    const text = JSON.stringify({ key: '${key}', ...fields });
    if (phone) phone.postMessage(text);
    else app.postMessage(text, '*');
  };
  const navigate = (url) => send({ kind: 'navigation', url: String(url) });
  let listener = () => {};
  const receive = async (event) => {
    if (!phone && event.source !== app) return;
    const { key, id, message } = JSON.parse(event.data);
    if (key !== '${key}') return;
    if (!id) return void listener(message);
    try {
      send({ kind: 'answer', id, message: await listener(message) });
    } catch (error) {
      send({ kind: 'answer', id, error: String(error) });
    }
  };
  (phone ? document : window).addEventListener('message', receive);
  addEventListener('click', (event) => {
    const kinds = [HTMLAnchorElement, HTMLAreaElement, SVGAElement];
    const link = event.composedPath().find((node) => kinds.some((kind) => node instanceof kind));
    if (link) event.preventDefault();
    const url = link?.getAttribute('href')?.trim();
    if (!url || link.isContentEditable) return;
    if (url.startsWith('#')) document.getElementById(url.slice(1))?.scrollIntoView();
    else navigate(url);
  }, true);
  window.open = (url) => (navigate(url), null);
  addEventListener('DOMContentLoaded', () => send({ kind: 'ready' }));
  return { post: (message) => send({ kind: 'message', message }), listen: (next) => { listener = next; }, navigate };
})();`;

const scriptElement = (nonce: string, script: string) =>
  `<script nonce="${nonce}">${script.replace(/<(?=\/script|!--)/gi, '\\x3C')}</script>`;

/** Only the page's own script runs: the key is its nonce, and signs every message. */
export function ownDocument({ body, style, script, allow = '' }: OwnPage, key: string): string {
  return (
    head(`style-src 'unsafe-inline'; font-src data:; script-src 'nonce-${key}'; ${allow}`) +
    `<style>${style}</style>${scriptElement(key, hostScript(key))}<body>${body}${scriptElement(key, script)}`
  );
}

/**
 * Somebody else's HTML, none of whose scripts run. With a key, our script reports the pressed links.
 * No policy stops a refresh by `meta`, nor lets us see a link in a shadow tree, so the two attributes get their first
 * letter as a character reference: the same word in a text, but another name for an attribute.
 */
export function inertDocument(html: string, key?: string): string {
  const disarmed = html.replace(/http-equiv|shadowrootmode/gi, (name) => `&#${name.charCodeAt(0)};${name.slice(1)}`);
  const policy = `style-src * 'unsafe-inline'; font-src * data:; media-src * data:`;
  if (!key) return head(policy) + disarmed;
  return head(`${policy}; script-src 'nonce-${key}'`) + scriptElement(key, hostScript(key)) + disarmed;
}
