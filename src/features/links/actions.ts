/*
 * Holds the server calls for links: making, listing, reopening, limiting and closing them, and
 * shortening an address. Each goes out through callServer or saveOnServer, where pick shapes the
 * answer and store names the action that gets it. saveLink is the shared part of the two calls
 * that change an existing link.
 */
import { linksTypes } from '@/components/ui/EntitiesUtils';
import { listOrEmpty } from '@/core/utils/listOrEmpty';
import type { Id } from '@/core/utils/sameId';
import { callServer, type LookUp, saveOnServer } from '@/service/callServer';
import { heard } from '@/service/echoes';
import { found, foundWhole } from '@/service/found';
import { LINK_CHANGES, linksSlice } from './linksSlice';
import type { LinkRecord, LinkTypeRecord } from './records';

const { actions } = linksSlice;

type NewLinkFields = {
  idTipoEnlace: number;
  idEntidad: number;
  idAccion: number;
  /** JSON text, as of `genParams`. */
  params: string;
  /** In hours. */
  caducidad?: number;
  descripcion?: string;
  nombre?: string;
};

/** The push of what has become recent has the address. Only the list tells the rest of a public link. */
function foundMade(linkType: number): LookUp<LinkRecord> {
  // A push without urlShort gives undefined, so it is not taken for the new link.
  const made = heard(({ urlShort }: Partial<LinkRecord>) =>
    urlShort ? { idLink: '', urlShort, linkType } : undefined,
  );
  if (linkType !== linksTypes.public) return made;
  return foundWhole(made, ({ urlShort }) =>
    found(getExpiredLinks(), (links) => {
      // The list spells the field URLShort and the push urlShort, so urlShort is set again on the
      // record found. A link that is not in the list gives undefined.
      const link = links.find(({ URLShort }) => URLShort === urlShort);
      return link && { ...link, urlShort, linkType };
    }),
  );
}

export const createLink = (fields: NewLinkFields) =>
  saveOnServer(
    'enlaces_crearEnlace',
    { marcarReciente: true, ...fields },
    {
      // linkType is taken from the request and comes last, so that it wins over the answer.
      pick: (link: LinkRecord): LinkRecord => ({ ...link, linkType: fields.idTipoEnlace }),
      lookUp: foundMade(fields.idTipoEnlace),
    },
  );

/** The person's links that expire, also the expired and the closed ones. */
export const getExpiredLinks = () =>
  callServer(
    'enlaces_getEnlacesCaducablesDeIdPersona',
    { cerrados: 1 },
    {
      pick: (data?: { enlaces?: LinkRecord[] }) => data?.enlaces ?? [],
      store: actions.LINKS_GET_LINKS_SUCCESS,
      keepPushed: LINK_CHANGES,
    },
  );

/**
 * Missing ids and 0 are sent as -1: an idRed of 7 alone gives 7, -1 and -1.
 */
export const getTypeLinks = ({ idEntidad, idRed, idGrupo, idCarpeta }: { idEntidad: number } & LinkRecord['params']) =>
  callServer(
    'enlaces_getTiposEnlacesEntidadAccion',
    { idEntidad, idAccion: 1, idRed: idRed || -1, idGrupo: idGrupo || -1, idCarpeta: idCarpeta || -1 },
    { pick: listOrEmpty<LinkTypeRecord> },
  );

/** A second short address is never seen. */
export const shortenLink = (url: string) =>
  saveOnServer(
    'urlShortener_addURL',
    { url },
    { pick: (data?: { urlShort?: string }) => data?.urlShort, repeatable: true },
  );

const saveLink = (method: string, params: { idLink: Id }) =>
  saveOnServer<LinkRecord | undefined>(method, params, {
    repeatable: true,
    // The id comes from the request, since link may be undefined.
    store: (link) => actions.LINKS_CHANGE_SUCCESS({ idLink: params.idLink, link }),
  });

/** A new lifetime, in hours. It also reopens an expired or a closed link. */
export const changeLinks = (params: { idLink: Id; caducidad: number }) => saveLink('enlaces_abrirEnlace', params);

/**
 * The two flags are either true or left out; the type does not accept false.
 */
export type LinkLimits = { numeroDescargas?: string | number; addFiltrarIP?: true; delFiltrarIP?: true };

export const updateLinks = (params: { idLink: Id } & LinkLimits) => saveLink('enlaces_addDescripcion', params);

/**
 * The content of the answer is not used: the id alone tells the store which link to close.
 */
export const closeLinks = (idLink: Id) =>
  saveOnServer(
    'enlaces_cerrarEnlace',
    { idLink },
    { store: () => actions.LINKS_CLOSE_SUCCESS({ idLink }), repeatable: true },
  );
