/*
 * Makes short links to things on the platform and to web addresses, lists, reopens and closes
 * them, and answers whoever follows one. The links sit in the model's map, keyed by suffix.
 * Following needs just the suffix, while a change names an idLink and goes through own, which
 * finds it among the caller's links. Expiry is not stored but worked out from openedAt, caducidad
 * and closed at each reading, so setting those fields is enough to end or revive a link.
 */
import { HOUR } from '../../core/clock';
import { type Call, type Feature, method, openMethod } from '../../core/feature';
import { fixed, flag, int, optional, record, text, wrongParam } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { escapeHtml, htmlReply, Reply } from '../../core/reply';
import type { World } from '../../core/world';
import { textPdf } from '../../drawing/textPdf';
import { activityById } from '../activities/model';
import { addIcon, announceIcon } from '../home/desktop';
import { markRecent } from '../home/recents';
import {
  addLink,
  allLinks,
  ENDLESS_HOURS,
  KINDS,
  LINK_TYPES,
  type Link,
  PRINT,
  shortAddress,
  WEB_ADDRESS,
} from './model';

const SHORT_LINK = 31;
/** Activities, files and folders. */
const MAY_BE_PUBLIC = [3, 5, 16];

/**
 * The ids follow the order of the rows, from 1 for 'Un día' to 4 for 'Sin caducidad', so inserting
 * a row renumbers those after it.
 */
const caducidades = (
  [
    ['Un día', 24],
    ['Una semana', 168],
    ['Un mes', 720],
    ['Sin caducidad', ENDLESS_HOURS],
  ] as const
).map(([nombre, numHoras], index) => ({ idCaducidad: index + 1, nombre, numHoras }));

/**
 * Even an endless link has an end, 657,000 hours or 75 years of 365 days after openedAt, which
 * lets linkRecord give a date for it too.
 */
const endOf = ({ openedAt, caducidad }: Link) => openedAt + caducidad * HOUR;
/**
 * The end itself counts as over: opened at 0 for 24 hours, a link has expired once the clock reads
 * exactly 24 * HOUR.
 */
const isOver = (world: World, link: Link) => link.closed || endOf(link) <= world.clock.now();

function linkRecord(world: World, link: Link) {
  const { idLink, idTipoEnlace, idEntidad, password, descripcion, params, caducidad, numeroDescargas, filtrarIP } =
    link;
  return {
    idLink,
    tipoEnlace: { idTipoEnlace },
    URLShort: shortAddress(world, link.sufijo),
    password,
    descripcion,
    entidad: { idEntidad, nombreInterfaz: KINDS[idEntidad]?.[1] },
    params,
    caducidad,
    fechaCaducidad: new Date(endOf(link)).toISOString(),
    caducado: isOver(world, link),
    numeroDescargas,
    filtrarIP,
  };
}

/**
 * A web address yields its URL alone, with no word on expiry. For the rest, tipo comes after
 * params and so wins over a parameter of that name, and link.decoded comes last, so a data or
 * enlace in it replaces the whole object built here rather than merging with it.
 */
function decoded(world: World, link: Link) {
  const { idLink, idTipoEnlace, idEntidad, idAccion, params, sufijo } = link;
  if (idEntidad === WEB_ADDRESS) return { urlNewTab: params.URL };
  return {
    operacion: idAccion === PRINT ? 'imprimir' : 'abrir',
    data: { ...params, tipo: KINDS[idEntidad]?.[0] },
    enlace: {
      _id: idLink,
      idTipoEnlace,
      caducado: isOver(world, link),
      urlShortData: { urlShort: shortAddress(world, sufijo) },
    },
    ...link.decoded,
  };
}

/**
 * The map is keyed by suffix, hence the walk through its values. Another person's link gets the
 * same refusal as an id that doesn't exist.
 */
const own = ({ world, me }: Call, idLink: number) =>
  [...allLinks(world).values()].find((link) => link.idLink === idLink && link.idPersona === me.idPersona) ??
  refuse('No existe el enlace');

/**
 * Zero and negative numbers are wrong parameters, so a link can't be made or reopened already
 * expired.
 */
const hours = (value: unknown, name: string) => (int(value, name) > 0 ? Number(value) : wrongParam(name));

export const links: Feature = {
  methods: {
    enlaces_decodificarEnlace: method({ sufijo: text }, ({ world }, { sufijo }) =>
      decoded(world, allLinks(world).get(sufijo) ?? refuse('No existe el enlace', { code: '104-2' })),
    ),

    enlaces_getTiposEnlacesEntidadAccion: method(
      { idEntidad: int, idAccion: int, idRed: int, idGrupo: int, idCarpeta: int },
      (_, { idEntidad }) => [
        { idTipoEnlace: LINK_TYPES.private },
        ...(MAY_BE_PUBLIC.includes(idEntidad) ? [{ idTipoEnlace: LINK_TYPES.public, caducidades }] : []),
        { idTipoEnlace: LINK_TYPES.icon },
      ],
    ),

    enlaces_crearEnlace: method(
      {
        marcarReciente: fixed(true),
        idTipoEnlace: int,
        idEntidad: int,
        idAccion: int,
        params: record,
        caducidad: optional(hours),
        descripcion: optional(text),
        nombre: optional(text),
      },
      (call, { marcarReciente: _, caducidad = ENDLESS_HOURS, descripcion = '', nombre = '', ...fields }) => {
        const { world, me } = call;
        const { idTipoEnlace, idEntidad } = fields;
        // Only public links are limited by kind: idEntidad 11 fails here with type 3 but passes
        // with type 2. This runs before addLink, so a refused request leaves no link behind.
        demand(idTipoEnlace !== LINK_TYPES.public || MAY_BE_PUBLIC.includes(idEntidad));
        const link = addLink(world, { ...fields, idPersona: me.idPersona, caducidad, descripcion, nombre });
        const urlShort = shortAddress(world, link.sufijo);
        // The icon is added first, as the argument, and its result is what gets announced.
        if (idTipoEnlace === LINK_TYPES.icon) announceIcon(call, 'nuevo', addIcon(world, me.idPersona, { link }));
        // Name and description default to '', so the title falls through with || to the first that
        // says something, and to the short address at last.
        markRecent(call, {
          idEntidad: SHORT_LINK,
          urlShort,
          idTipoEnlace,
          idEntidadEnlace: idEntidad,
          titulo: nombre || descripcion || urlShort,
        });
        return { ...linkRecord(world, link), urlShort };
      },
    ),

    enlaces_getEnlacesCaducablesDeIdPersona: method({ cerrados: flag }, ({ world, me }, { cerrados }) => ({
      enlaces: [...allLinks(world).values()]
        .filter((link) => link.idPersona === me.idPersona && link.idTipoEnlace === LINK_TYPES.public)
        .filter((link) => cerrados || !link.closed)
        .map((link) => linkRecord(world, link))
        .reverse(),
    })),

    enlaces_abrirEnlace: method({ idLink: int, caducidad: hours }, (call, { idLink, caducidad }) =>
      linkRecord(
        call.world,
        Object.assign(own(call, idLink), { caducidad, closed: false, openedAt: call.world.clock.now() }),
      ),
    ),

    enlaces_addDescripcion: method(
      { idLink: int, numeroDescargas: optional(text), addFiltrarIP: flag, delFiltrarIP: flag },
      (call, { idLink, numeroDescargas, addFiltrarIP, delFiltrarIP }) => {
        const link = own(call, idLink);
        // Checked before anything is assigned, so a refusal leaves the link as it was. "-1" and
        // "0" pass, "-2" and "1.5" don't; "0" is a non-empty string and so is stored as well.
        if (numeroDescargas && !/^(-1|\d+)$/.test(numeroDescargas)) refuse('El límite de descargas debe ser un número');
        if (numeroDescargas) link.numeroDescargas = Number(numeroDescargas);
        // With neither flag the filter stays as it is; with both, adding wins.
        if (addFiltrarIP || delFiltrarIP) link.filtrarIP = addFiltrarIP;
        return linkRecord(call.world, link);
      },
    ),

    enlaces_cerrarEnlace: method({ idLink: int }, (call, { idLink }) => {
      // The link stays in the map, so it can still be decoded, as expired, and enlaces_abrirEnlace
      // can reopen it.
      own(call, idLink).closed = true;
    }),

    urlShortener_addURL: method({ url: text }, ({ world, me }, { url }) => {
      // With no type or duration given, addLink's defaults make this a private, endless link.
      const { sufijo } = addLink(world, { idPersona: me.idPersona, idEntidad: WEB_ADDRESS, params: { URL: url } });
      return { urlShort: shortAddress(world, sufijo) };
    }),

    /** Whatever a browser asks of the short links' host. */
    enlace: openMethod({}, ({ world, path }) => {
      const link = allLinks(world).get(path);
      const said = !link
        ? 'There is no such link.'
        : isOver(world, link)
          ? 'This link has expired.'
          : `The web app would show "${link.descripcion || path}" here.`;
      return htmlReply(
        `<!doctype html><html lang="en"><meta charset="utf-8"><title>Link</title><p>${escapeHtml(said)}</html>`,
      );
    }),

    /** A link's pass stands in for a session. */
    actividadPDF: openMethod({ idActividad: int, kittyPride: text }, ({ world }, { idActividad, kittyPride }) => {
      const { params } = allLinks(world).get(kittyPride) ?? refuse('No existe el enlace');
      // The link must have been made for this very activity; one whose params name another, or
      // none, is turned down.
      demand(params.idActividad === idActividad);
      const { titulo, texto } = activityById(world, idActividad);
      // Tags are cut out and nothing put in their place: "<p>Uno</p><p>Dos</p>" prints as
      // "UnoDos".
      return new Reply('application/pdf', textPdf(titulo, [texto.replace(/<[^>]*>/g, '')]));
    }),
  },
};
