import { AppConfig } from '@/core/AppConfig';
import { getUserAgent } from '@/core/LocalStore';
import { DAY_MS } from '@/core/utils/durations';
import { webCookies } from '@/platform/webCookies';
import type { ServerAction } from '@/service/callServer';
import { getNetEmailRoundCubeData } from './actions/netServices';

/** What the platform's web app and its mail client have in common. */
export const platformDomain = () => AppConfig.connectionWWW.url.replace(/^https?:\/\/(www\.)?|[:/].*$/g, '');

/** Signs the web view in to a net's mail client. It has no result unless the server gives a web address. */
export const openWebMail =
  (net: { idRed: number }): ServerAction<{ uri: string; userAgent: string } | undefined> =>
  async (dispatch) => {
    const answer = await dispatch(getNetEmailRoundCubeData(net));
    if (!answer.ok) return answer;
    const { url = '', cookies } = answer.data ?? {};
    if (!/^https?:\/\//i.test(url)) return { ok: true, data: undefined };

    const site = AppConfig.connectionWWW.url;
    // A bare address such as "10.0.2.2" or "localhost" has no subdomains, and refuses a cookie that names them.
    const domain = /\.[a-z]/i.test(platformDomain()) ? `.${platformDomain()}` : undefined;
    const terms = { domain, expires: new Date(Date.now() + DAY_MS), secure: site.startsWith('https:') };
    await webCookies.clear();
    for (const cookie of cookies?.slice(0, 2) ?? []) {
      const [name = '', ...value] = cookie.split('=');
      await webCookies.set(site, { name, value: value.join('='), ...terms });
    }
    return { ok: true, data: { uri: url, userAgent: await getUserAgent() } };
  };
