import { openInBrowser } from '@/components/ui/outside/openOutside';
import type { Thunk } from '@/core/store/store';
import { callServer, DONE, type ServerAction } from '@/service/callServer';
import type { Failure } from '@/service/ServiceFailure';
import { linkSuffix } from './LinksUtils';
import type { DecodedLinkRecord, LinkTarget } from './records';

type Router = (link: DecodedLinkRecord) => Thunk<Promise<void>>;

type ShortLink = { url?: string; sufijo?: string; stillWanted?: () => boolean };

const NOT_AN_APP_LINK = '104-2';

/** Stands before the person's id in a mention's link. */
const MENTION_MARK = 'abrir-ventana-personas#';

// Every feature opens links, and the router knows every feature: the shell hands it in.
let router: Router | undefined;

export function setLinkRouter(given: Router) {
  router = given;
}

/** Opens a target that the device knows by itself. It settles when the target is open, or its absence told. */
export const createFakeLink =
  (link: DecodedLinkRecord): ServerAction =>
  async (dispatch) => {
    if (router) await dispatch(router(link));
    return DONE;
  };

export const openEntity = (data: LinkTarget) => createFakeLink({ operacion: 'abrir', data, enlace: {} });

/**
 * Asks the server what a short link points to, and opens that. With the whole `url`, an address that the server does
 * not know as a link opens in the browser.
 */
export const decodeLink =
  ({ url, sufijo = linkSuffix(url ?? ''), stillWanted }: ShortLink): ServerAction =>
  async (dispatch) => {
    const [, mentioned] = sufijo.split(MENTION_MARK);
    if (mentioned !== undefined)
      return dispatch(openEntity({ tipo: 'persona', idPersona: Number.parseInt(mentioned, 10) }));

    const opensOutside = ({ errorCodeQel }: Failure) => !!url && errorCodeQel === NOT_AN_APP_LINK;
    const outcome = await dispatch(
      callServer<DecodedLinkRecord | undefined>(
        'enlaces_decodificarEnlace',
        { sufijo: sufijo.replace(/[^a-z\d]+/i, '') },
        { quiet: opensOutside, tellsEveryFailure: true, stillWanted },
      ),
    );
    if (outcome.ok) return dispatch(createFakeLink(outcome.data ?? {}));
    if (url && opensOutside(outcome.failure)) openInBrowser(url);
    return outcome;
  };
