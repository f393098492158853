/*
 * Keeps the icons and folders of each person's desktop and answers the calls that list, delete or
 * take them out of a folder. Icons of different people share one map, so the methods reach them
 * through iconsOf or own, which narrow it to the caller. Listing joins the stored link with the
 * current look of its target, and changes are pushed to the icon's owner.
 */
import { type Call, type Feature, method } from '../../core/feature';
import { int, ints, optional } from '../../core/params';
import { refuse } from '../../core/refusal';
import { defineState, type World } from '../../core/world';
import { pictureAddress } from '../../directory/personRecord';
import { persons } from '../../directory/persons';
import { allActivities } from '../activities/model';
import type { Link } from '../links/model';
import { allNets } from '../nets/access';
import { shortNetRecord } from '../nets/records';
import { notebookPages } from '../notebooks';

/** A folder has a name and no link. */
export type Icon = { idIcono: number; idPersona: number; idCarpeta?: number; nombre?: string; link?: Link };

export const allIcons = defineState(() => new Map<number, Icon>());

/**
 * Returns the stored object itself, not a copy.
 */
export function addIcon(world: World, idPersona: number, fields: Partial<Icon>): Icon {
  const icon = { idIcono: world.newId(), idPersona, ...fields };
  allIcons(world).set(icon.idIcono, icon);
  return icon;
}

export const announceIcon = ({ push }: Pick<Call, 'push'>, subtipo: string, { idPersona, idIcono, idCarpeta }: Icon) =>
  push.toPerson(idPersona, { tipo: 'iconos', subtipo, data: { idIcono, idCarpeta } });

/** What an icon shows of its target as that is now. */
function looksOf(call: Call, { idEntidad, params }: Link) {
  const { world, me } = call;
  const net = idEntidad === 1 && allNets(world).get(Number(params.idRed));
  if (net) return { urlImagen: shortNetRecord(call, net).urlImagen };
  const person = idEntidad === 2 && persons(world).get(Number(params.idPersona));
  if (person) return { urlImagen: pictureAddress(call, person) };
  const activity = allActivities(world).get(Number(params.idActividad));
  if (activity) return { bandera: activity.flags.get(me.idPersona) ?? 0, cerrada: activity.closed };
  const page = notebookPages(world).find(
    (page) => page.idPagina === Number(params.idPagina) && page.idPersona === me.idPersona,
  );
  return page && { titulo: page.titulo, texto: page.texto, color: page.color };
}

function iconRecord(call: Call, { idIcono, idCarpeta, nombre, link }: Icon) {
  // Having no link is what marks a folder.
  if (!link) return { idIcono, esCarpeta: true, nombre };
  const { idEntidad, idAccion, sufijo, idLink, params } = link;
  return {
    idIcono,
    idCarpeta,
    nombre: link.nombre,
    idEntidad,
    idAccion,
    sufijo,
    idEnlace: idLink,
    params,
    ...looksOf(call, link),
  };
}

const iconsOf = ({ world, me }: Call) =>
  [...allIcons(world).values()].filter(({ idPersona }) => idPersona === me.idPersona);

/**
 * Another person's icon is refused just like one that doesn't exist.
 */
const own = (call: Call, idIcono: number) =>
  iconsOf(call).find((icon) => icon.idIcono === idIcono) ?? refuse('No existe el icono');

/**
 * Without idsIconos the listing returns the caller's whole desktop, but an empty list returns
 * nothing.
 */
export const desktop: Feature = {
  methods: {
    iconos_getIconosDeIdPersona: method({ idsIconos: optional(ints) }, (call, { idsIconos }) =>
      iconsOf(call)
        .filter(({ idIcono }) => idsIconos?.includes(idIcono) ?? true)
        .map((icon) => iconRecord(call, icon)),
    ),

    iconos_eliminarIcono: method({ idIcono: int }, (call, { idIcono }) => {
      const icon = own(call, idIcono);
      // Deleting a folder takes its contents along, one level deep. The push names just the
      // folder.
      for (const gone of [icon, ...iconsOf(call).filter(({ idCarpeta }) => idCarpeta === idIcono)])
        allIcons(call.world).delete(gone.idIcono);
      announceIcon(call, 'eliminado', icon);
    }),

    iconos_separarIcono: method({ idIcono: int }, (call, { idIcono }) => {
      // Object.assign changes the stored icon, so the push already carries it without a folder.
      announceIcon(call, 'nuevo', Object.assign(own(call, idIcono), { idCarpeta: undefined }));
    }),
  },
};
