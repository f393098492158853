import { getBasicCredentials } from './basicCredentials';

const TOKEN_MARK = '__TOKEN__';

/** Puts the session token into a picture's address. Without a session the mark stays, to be filled later. */
export function normalizeQuelvaUrlImage<Url extends string | null | undefined>(url: Url): Url | string {
  if (!url?.includes(TOKEN_MARK)) return url;
  const { token } = getBasicCredentials();
  return token ? url.replace(TOKEN_MARK, () => token) : url;
}
