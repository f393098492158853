import { isInvalidTokenError } from '@/core/utils/isInvalidTokenError';
import { listOrEmpty } from '@/core/utils/listOrEmpty';
import type { Id } from '@/core/utils/sameId';
import { callServer } from '@/service/callServer';
import type { Failure } from '@/service/ServiceFailure';
import { netsSlice } from '../netsSlice';
import type { MailProviderRecord } from '../records';
import { unattendedProcessSlice } from '../unattendedProcessSlice';
import type { OfNet } from './nets';

const { actions } = netsSlice;

/** Only the common error path notices that the session has run out, and signs the person out. */
const unlessExpired = (failure: Failure) => !isInvalidTokenError(failure);

/** The caller tells a failure. */
export const checkNetEncryptedPassword = (params: OfNet & { passwordDeCifrado: string }) =>
  callServer('redes_testPasswordDeCifrado', params, {
    pick: (verdict?: { res?: unknown }) => !!verdict?.res,
    quiet: unlessExpired,
  });

export const getNetsEnvironmentCollections = ({ idEntorno }: { idEntorno?: number }) =>
  callServer(
    'redes_getColeccionesKVDeEntorno',
    { idEntorno },
    {
      pick: listOrEmpty<{ idColeccionKV: number }>,
      store: (netsCollections) => actions.NETS_COLLECTIONS_ENVIRONMENT_SUCCESS({ netsCollections }),
    },
  );

export type DocumentationLinks = { url?: string; urlBeta?: string };

export const getLinksDocumentationNet = ({ idRed }: OfNet) =>
  callServer<DocumentationLinks | undefined>('documentacion_getEnlaceRed', { idRed }, { tellsEveryFailure: true });

/** The web mail client, and the cookies ("name=value") that open it. */
type MailClient = { url?: string; cookies?: string[] };

/** The caller tells a failure. */
export const getNetEmailRoundCubeData = ({ idRed }: OfNet) =>
  callServer(
    'redesEmail_getURLRoundCube',
    { idRed },
    { pick: (data?: { urlRoundCube?: MailClient }) => data?.urlRoundCube, quiet: unlessExpired },
  );

export const getNetServiceProviders = () =>
  callServer(
    'redesEmail_getServersConfs',
    {},
    {
      pick: listOrEmpty<MailProviderRecord>,
      store: (providers) => actions.NETS_SERVICE_PROVIDERS_SUCCESS({ providers }),
    },
  );

export const getGenericNetImages = () =>
  callServer(
    'images_getImagesRedes_Generic',
    {},
    {
      type: 'files',
      pick: listOrEmpty<string>,
      store: (images) => actions.NETS_GENERIC_IMAGES_NET_SUCCESS({ images }),
    },
  );

/**
 * Has the server fetch a financial net's bank movements. Its result names the process, whose progress is pushed.
 * The caller tells a failure.
 */
export const psd2GetMoves = (params: OfNet & { passwordDeCifrado: string }) =>
  callServer('psd2_movimientos2Actividades', params, {
    header: () => ({ 'Id-Desatendido': 'ask', 'Id-Vista-Desatendida': String(Date.now()) }),
    pick: (data?: { idDesatendido?: Id }) => data?.idDesatendido,
    store: (idDesatendido) =>
      idDesatendido ? unattendedProcessSlice.actions.UNATTENDED_PROCESS_INIT({ idDesatendido }) : undefined,
    quiet: unlessExpired,
  });
