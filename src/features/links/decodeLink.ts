import { openOutside } from '@/components/ui/outside/openOutside';
import type { Thunk } from '@/core/store/store';
import { sleep } from '@/core/utils/sleep';
import { callServer } from '@/service/callServer';
import type { Failure } from '@/service/ServiceFailure';
import { followDecodedLink } from './followDecodedLink';
import { checkIsNewMentionLink } from './LinksUtils';
import { linksSlice } from './linksSlice';
import type { DecodedLinkRecord } from './records';

const { actions } = linksSlice;

const NOT_AN_APP_LINK = '104-2';
const OPENING_PERSON_MS = 1000;

/** Opens a target that the device knows by itself, as if the server had decoded it. */
export const createFakeLink =
  (link: DecodedLinkRecord): Thunk =>
  (dispatch) => {
    dispatch(actions.LINKS_DECODE_LINK_FAKE({ link }));
    followDecodedLink(link);
  };

type Decoding = {
  sufijo: string;
  /** The whole address, which opens outside the app when the server does not know it as a link. */
  url?: string;
};

export const decodeLink =
  ({ sufijo, url }: Decoding): Thunk<Promise<void>> =>
  async (dispatch) => {
    const mentioned = checkIsNewMentionLink(sufijo);
    if (mentioned !== false) {
      const data = { tipo: 'persona', idPersona: Number.parseInt(mentioned, 10) };
      dispatch(createFakeLink({ operacion: 'abrir', data, enlace: {} }));
      return sleep(OPENING_PERSON_MS);
    }

    const opensOutside = ({ errorCodeQel }: Failure) => !!url && errorCodeQel === NOT_AN_APP_LINK;
    const outcome = await dispatch(
      callServer<DecodedLinkRecord>(
        'enlaces_decodificarEnlace',
        { sufijo: sufijo.replace(/[^a-z\d]+/i, '') },
        { store: (link) => actions.LINKS_DECODE_LINK_SUCCESS({ link }), errorType: 'LINKS_ERROR', quiet: opensOutside },
      ),
    );
    if (outcome.ok) return followDecodedLink(outcome.data);
    if (url && opensOutside(outcome.failure)) openOutside(url);
  };
