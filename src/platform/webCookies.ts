import CookieManager from '@preeternal/react-native-cookie-manager';

export type WebCookie = { name: string; value: string; domain?: string; expires: Date; secure: boolean };

export type WebCookies = {
  /** Neither fails: a site that misses its cookie asks for a sign-in by itself. */
  set(site: string, cookie: WebCookie): Promise<unknown>;
  clear(): Promise<unknown>;
};

/** iOS keeps two stores; this names that of the web view. */
const WEB_VIEW_STORE = true;

/** The cookies of the sites that the app's web views show. */
export const webCookies: WebCookies = {
  set: (site, { expires, ...cookie }) =>
    CookieManager.set(
      site,
      { ...cookie, path: '/', version: '1', expires: expires.toISOString() },
      WEB_VIEW_STORE,
    ).catch(() => false),
  clear: () => CookieManager.clearAll(WEB_VIEW_STORE).catch(() => false),
};
