import { AppConfig } from '@/core/AppConfig';
import { getUserAgent } from '@/core/LocalStore';
import { setsPictureHeaders } from '@/platform/pictureHeaders';

export type PictureSource = { uri?: string | null; width?: number; height?: number; cache?: 'reload' };

let userAgentQuelvaImage: string | undefined;
let asked = false;

/** No picture waits for the user agent: those drawn before its one reading has ended go out without it. */
export function pictureHeaders(): Record<string, string> {
  if (!asked) {
    asked = true;
    void getUserAgent().then((userAgent) => {
      userAgentQuelvaImage = userAgent;
    });
  }
  return { Referer: AppConfig.connectionWS.url, ...(userAgentQuelvaImage && { 'User-Agent': userAgentQuelvaImage }) };
}

export function pictureRequest(source: PictureSource) {
  return { ...source, uri: source.uri ?? undefined, headers: setsPictureHeaders ? pictureHeaders() : undefined };
}
