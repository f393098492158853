import { HOUR } from '../../core/clock';
import { type Feature, method } from '../../core/feature';
import { fixed, flag, int, optional, text } from '../../core/params';
import { refuse } from '../../core/refusal';
import { defineState } from '../../core/world';
import { accounts } from '../../directory/accounts';
import { type Notification, notify, pendingOf } from './ledger';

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

/** The types that persons have switched off, as "person:type". */
const switchedOff = defineState(() => new Set<string>());

/** The push tokens of devices, and whose they are. The sandbox has no push service to hand them to. */
export const pushDevices = defineState(() => new Map<string, number>());

const setOption = (active: boolean) =>
  method({ idTipoNotificaciones: int }, ({ world, me }, { idTipoNotificaciones }) => {
    if (!options.some((option) => option.idTipoNotificaciones === idTipoNotificaciones)) {
      refuse('No existe el tipo de notificación');
    }
    switchedOff(world)[active ? 'delete' : 'add'](`${me.idPersona}:${idTipoNotificaciones}`);
    return { idTipoNotificaciones, activo: active };
  });

type KeyOf = (entry: Notification) => string | number | undefined;

function idsBy(entries: Notification[], keyOf: KeyOf) {
  const ids: Record<string, number[]> = {};
  for (const entry of entries) {
    const key = keyOf(entry);
    if (key !== undefined) ids[key] = [...(ids[key] ?? []), entry.idNotificacion];
  }
  return ids;
}

const countBy = (entries: Notification[], keyOf: KeyOf) =>
  Object.fromEntries(Object.entries(idsBy(entries, keyOf)).map(([key, ids]) => [key, ids.length]));

export const notifications: Feature = {
  seed(world) {
    const { manager, regular, developer, secondFactor, readOnly, linked } = accounts;
    const team = [manager, regular, developer, secondFactor].map(({ idPersona }) => idPersona);
    const everyone = [...team, readOnly.idPersona];
    const history: [recipients: number[], type: number, from: number, bandera?: number][] = [
      [everyone, 3, 12, 4],
      [everyone, 3, 14],
      [team, 3, 11, 2],
      [team, 4, 16],
      [team, 4, 11, 1],
      [team, 5, 18],
      [[manager.idPersona], 5, 13],
      [team, 8, 14],
      [team, 10, 11],
      [[manager.idPersona], 29, 12],
      [[linked.idPersona], 3, 104],
    ];
    history.forEach(([recipients, idTipoNotificaciones, idPersonaEmite, bandera], index) => {
      const fecha = world.createdAt - (history.length - index) * HOUR;
      notify(world, recipients, { idTipoNotificaciones, id: String(index + 1), idPersonaEmite, bandera, fecha });
    });
  },

  methods: {
    notificaciones_getNotificacionesPendientesDePersona: method(
      { version: fixed(4), conBanderas: flag },
      ({ world, me }, params) => {
        const pending = pendingOf(world, me.idPersona);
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

    android_registerDevice: method({ deviceToken: text }, ({ world, me }, { deviceToken }) => {
      pushDevices(world).set(deviceToken, me.idPersona);
    }),
    android_deleteDevice: method({ deviceToken: optional(text) }, ({ world, session }, { deviceToken = '' }) => {
      if (session.persons.has(pushDevices(world).get(deviceToken) ?? 0)) pushDevices(world).delete(deviceToken);
    }),
  },
};
