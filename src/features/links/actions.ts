import { linksTypes } from '@/components/ui/EntitiesUtils';
import { listOrEmpty } from '@/core/utils/listOrEmpty';
import type { Id } from '@/core/utils/sameId';
import { callServer, type LookUp, saveOnServer } from '@/service/callServer';
import { found, holds, newSince } from '@/service/found';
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

type Shortcut = { idIcono: Id; idEnlace?: Id; nombre?: string; params?: Record<string, unknown> };

/** The desktop may not have been read before, and two shortcuts may have one name: so the target counts too. */
function foundShortcut({ nombre, params }: NewLinkFields): LookUp<LinkRecord> {
  const sent = Object.entries<unknown>(JSON.parse(params));
  const leadsThere = ({ params: target = {} }: Shortcut) =>
    holds(target, Object.fromEntries(sent.filter(([name]) => name in target)));
  return found(callServer('iconos_getIconosDeIdPersona', {}, { pick: listOrEmpty<Shortcut> }), (icons, { before }) => {
    const known = Object.keys(before.icons.icons).map((idIcono) => ({ idIcono }));
    const icon = newSince(known, icons, 'idIcono').find((one) => one.nombre === nombre && leadsThere(one));
    return icon && { idLink: icon.idEnlace ?? '', linkType: linksTypes.desktopIcon };
  });
}

const foundPublicLink = ({ idEntidad, params }: NewLinkFields): LookUp<LinkRecord> =>
  found(getExpiredLinks(), (links, { before }) => {
    const link = newSince(before.links.links, links, 'idLink').find(
      ({ entidad, params: target }) => entidad?.idEntidad === idEntidad && holds(target, JSON.parse(params)),
    );
    return link && { ...link, urlShort: link.URLShort, linkType: linksTypes.public };
  });

/** A private link leaves nothing behind that could be found. */
const LOOK_UPS: Partial<Record<number, (fields: NewLinkFields) => LookUp<LinkRecord>>> = {
  [linksTypes.desktopIcon]: foundShortcut,
  [linksTypes.public]: foundPublicLink,
};

export const createLink = (fields: NewLinkFields) =>
  saveOnServer(
    'enlaces_crearEnlace',
    { marcarReciente: true, ...fields },
    {
      pick: (link: LinkRecord): LinkRecord => ({ ...link, linkType: fields.idTipoEnlace }),
      lookUp: LOOK_UPS[fields.idTipoEnlace]?.(fields),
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

export const getTypeLinks = ({ idEntidad, idRed, idGrupo, idCarpeta }: { idEntidad: number } & LinkRecord['params']) =>
  callServer(
    'enlaces_getTiposEnlacesEntidadAccion',
    { idEntidad, idAccion: 1, idRed: idRed || -1, idGrupo: idGrupo || -1, idCarpeta: idCarpeta || -1 },
    { pick: listOrEmpty<LinkTypeRecord> },
  );

export const shortenLink = (url: string) =>
  saveOnServer('urlShortener_addURL', { url }, { pick: (data?: { urlShort?: string }) => data?.urlShort });

const saveLink = (method: string, params: { idLink: Id }) =>
  saveOnServer<LinkRecord | undefined>(method, params, {
    repeatable: true,
    store: (link) => actions.LINKS_CHANGE_SUCCESS({ idLink: params.idLink, link }),
  });

/** A new lifetime, in hours. It also reopens an expired or a closed link. */
export const changeLinks = (params: { idLink: Id; caducidad: number }) => saveLink('enlaces_abrirEnlace', params);

export type LinkLimits = { numeroDescargas?: string | number; addFiltrarIP?: true; delFiltrarIP?: true };

export const updateLinks = (params: { idLink: Id } & LinkLimits) => saveLink('enlaces_addDescripcion', params);

export const closeLinks = (idLink: Id) =>
  saveOnServer(
    'enlaces_cerrarEnlace',
    { idLink },
    { store: () => actions.LINKS_CLOSE_SUCCESS({ idLink }), repeatable: true },
  );
