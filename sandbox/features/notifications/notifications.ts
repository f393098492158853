/*
 * Answers the calls that count, list, mark and configure a person's notifications. The entries
 * live in the ledger: counters are computed from the pending ones at each call, and lists from all
 * of them. The methods named after deleting go through `markRead`, which clears the unread mark
 * and leaves the entries in the list. Switching a type off touches `switchedOff` alone, which
 * `notify` consults for pushes, so such notifications are still recorded and counted.
 */
import { type Call, type Feature, method } from '../../core/feature';
import { fixed, flag, int, optional, text } from '../../core/params';
import { refuse } from '../../core/refusal';
import { personRecord } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { allNets } from '../nets/access';
import { shortNetRecord } from '../nets/records';
import { markRead, type Notification, notificationsOf, pendingOf, switchedOff } from './ledger';
import { isListed, notificationTypes } from './types';

/**
 * The types that a person can switch on and off; `setOption` refuses others.
 */
const options = (
  [
    [3, 'Redes', 'Nueva actividad'],
    [4, 'Redes', 'Nuevo comentario'],
    [1, 'Redes', 'Invitación a red'],
    [8, 'Menciones', 'Mención en actividad'],
    [9, 'Menciones', 'Mención en comentario'],
    [20, 'Menciones', 'Mención en tarea'],
    [5, 'Mensajes y chats', 'Nuevo mensaje'],
    [14, 'Mensajes y chats', 'Nuevo mensaje de chat'],
    [10, 'Tareas', 'Nueva tarea'],
    [12, 'Tareas', 'Cambio de estado de tarea'],
    [29, 'Calendario', 'Invitación a evento'],
    [28, 'Calendario', 'Aviso de evento'],
  ] as const
).map(([idTipoNotificaciones, grupo, descripcion]) => ({ idTipoNotificaciones, grupo, descripcion }));

/**
 * Makes both the switching on and the switching off.
 */
const setOption = (active: boolean) =>
  method({ idTipoNotificaciones: int }, ({ world, me }, { idTipoNotificaciones }) => {
    if (!options.some((option) => option.idTipoNotificaciones === idTipoNotificaciones)) {
      refuse('No existe el tipo de notificación');
    }
    // The set holds what is off, so activating deletes. Doing the same twice changes nothing. The
    // key must keep the form "person:type", which `notify` looks up.
    switchedOff(world)[active ? 'delete' : 'add'](`${me.idPersona}:${idTipoNotificaciones}`);
    return { idTipoNotificaciones, activo: active };
  });

/**
 * An entry for which this gives undefined is left out of the grouping, such as one without a net
 * when grouping by net.
 */
type KeyOf = (entry: Notification) => string | number | undefined;

/**
 * Groups the numbers of the entries by key, in ledger order. If 7 and 9 have type 3 and 8 has type
 * 4, the result is 3: [7, 9] and 4: [8].
 */
function idsBy(entries: Notification[], keyOf: KeyOf) {
  const ids: Record<string, number[]> = {};
  for (const entry of entries) {
    const key = keyOf(entry);
    if (key !== undefined) ids[key] = [...(ids[key] ?? []), entry.idNotificacion];
  }
  return ids;
}

/**
 * Counts what `idsBy` has grouped, so counters and lists of ids with the same key agree.
 */
const countBy = (entries: Notification[], keyOf: KeyOf) =>
  Object.fromEntries(Object.entries(idsBy(entries, keyOf)).map(([key, ids]) => [key, ids.length]));

/**
 * Resolves the ids of an entry into records. A type that isn't in the table still gives its
 * number, and a net that can't be found leaves out `red` and `grupo`. `details` is spread last, so
 * a field in it replaces one of the same name.
 */
function notificationRecord(call: Call, entry: Notification) {
  const { idNotificacion, id, nueva, estado, texto, idRed, idPersonaEmite, idTipoNotificaciones } = entry;
  const type = notificationTypes.get(idTipoNotificaciones);
  const net = allNets(call.world).get(idRed ?? 0);
  const group = net?.groups.find(({ idGrupo }) => idGrupo === entry.idGrupo);
  return {
    idNotificacion,
    id,
    nueva,
    estado,
    texto,
    fecha: new Date(entry.fecha).toISOString(),
    tipoNotificaciones: type?.record ?? { idTipoNotificaciones },
    entidad: { idEntidad: entry.idEntidad ?? type?.idEntidad },
    personaEmite: idPersonaEmite && personRecord(call, personById(call.world, idPersonaEmite)),
    red: net && shortNetRecord(call, net),
    grupo: group && { idGrupo: group.idGrupo, nombre: group.nombre },
    ...entry.details,
  };
}

/** Activities and messages name their notification by its key, the list by its number. */
function markNamedRead({ world, me }: Call, ids: string) {
  // Takes one name or several with commas between them. A key counts only if it has a colon,
  // because the key of a net's notification is a bare number: "12" could otherwise mark both
  // notification 12 and one about net 12.
  const named = new Set(ids.split(','));
  markRead(
    world,
    me.idPersona,
    (entry) => named.has(String(entry.idNotificacion)) || (entry.id.includes(':') && named.has(entry.id)),
  );
}

export const notifications: Feature = {
  methods: {
    notificaciones_getNotificacionesPendientesDePersona: method(
      { version: fixed(4), conBanderas: flag, idsNotificaciones: optional(text) },
      (call, params) => {
        const pending = pendingOf(call.world, call.me.idPersona);
        // The parameter is compared whole with one number. A list with commas, an unknown number
        // or one already read matches nothing, and the answer is then the counters.
        const asked = pending.find(({ idNotificacion }) => String(idNotificacion) === params.idsNotificaciones);
        if (asked) return { notificaciones: { [asked.idNotificacion]: notificationRecord(call, asked) } };
        // The counters by group use the net and the group together, as in "12:3", since the
        // group's number alone would not say which net is meant.
        return {
          idsNotificacionesPorTipo: idsBy(pending, (entry) => entry.idTipoNotificaciones),
          numNotificacionesPorTipo: countBy(pending, (entry) => entry.idTipoNotificaciones),
          numNotificacionesPorPersona: countBy(pending, (entry) => entry.idPersonaEmite),
          numNotificacionesPorRed: countBy(pending, (entry) => entry.idRed),
          numNotificacionesPorRedGrupo: countBy(pending, ({ idRed, idGrupo }) => idGrupo && `${idRed}:${idGrupo}`),
          numNotificacionesPorBandera: params.conBanderas ? countBy(pending, (entry) => entry.bandera) : {},
        };
      },
    ),

    personas_getListadoNotificaciones: method({}, ({ world, me }) => ({
      arrayListadoNotificaciones: options.map((option) => ({
        ...option,
        activo: !switchedOff(world).has(`${me.idPersona}:${option.idTipoNotificaciones}`),
      })),
    })),
    personas_setOpcionListadoNotificaciones: setOption(true),
    personas_unsetOpcionListadoNotificaciones: setOption(false),

    notificaciones_getTiposNotificaciones: method({}, () => ({
      arrayTiposNotificaciones: [...notificationTypes].flatMap(([id, { record }]) => (isListed(id) ? [record] : [])),
    })),

    notificaciones_getTodasLasNotificacionesDeIdPersona: method(
      { idTipoNotificaciones: int, soloNoLeidas: flag, idNotificacionOffset: text, numNotificaciones: int },
      (call, { idTipoNotificaciones: type, soloNoLeidas, idNotificacionOffset, numNotificaciones }) => {
        // `notificationsOf` filters into a new array, so reversing and sorting leave the ledger
        // alone. Sorting is stable, so of two entries with the same date the one added later comes
        // first.
        const all = notificationsOf(call.world, call.me.idPersona)
          .reverse()
          .sort((a, b) => b.fecha - a.fecha);
        // The offset is the number of the last entry the client has. Found at position 4, the page
        // starts at 5; not found, -1 + 1 starts it at the top. The cut comes before the filters,
        // so paging through unread ones still works when that entry has been read meanwhile. Type
        // 0 asks for all listed types, while a type asked for by number is given even if
        // `isListed` leaves it out.
        const page = all
          .slice(all.findIndex(({ idNotificacion }) => String(idNotificacion) === idNotificacionOffset) + 1)
          .filter((entry) => (type ? entry.idTipoNotificaciones === type : isListed(entry.idTipoNotificaciones)))
          .filter(({ nueva }) => nueva || !soloNoLeidas);
        // The limit is applied after the filters, so a page is short only when nothing more
        // matches.
        return {
          arrayNotificaciones: page.slice(0, numNotificaciones).map((entry) => notificationRecord(call, entry)),
        };
      },
    ),

    notificaciones_deleteNotificacionesByIdNotificacion: method({ idNotificacion: text }, (call, { idNotificacion }) =>
      markNamedRead(call, idNotificacion),
    ),
    notificaciones_deleteNotificacionesByIdsNotificaciones: method({ idsNotificaciones: text }, (call, params) =>
      markNamedRead(call, params.idsNotificaciones),
    ),
    notificaciones_deleteNotificacionesDeIdPersonaIdRedIdGrupo: method(
      { idRed: int, idGrupo: int },
      ({ world, me }, { idRed, idGrupo }) =>
        markRead(world, me.idPersona, (entry) => {
          // Reading a group settles its new activities and comments; mentions, invitations and the
          // rest stay unread. An `idGrupo` of 0 stands for all groups of the net.
          const isContent = [3, 4].includes(entry.idTipoNotificaciones);
          return isContent && entry.idRed === idRed && (!idGrupo || entry.idGrupo === idGrupo);
        }),
    ),
  },
};
