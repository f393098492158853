import { pusher } from '../../core/push';
import { defineState, type World } from '../../core/world';
import { sendPush } from './pushService';
import { notificationTypes } from './types';

export type Notification = {
  idNotificacion: number;
  /** To whom it goes. */
  idPersona: number;
  idTipoNotificaciones: number;
  /** The key of what it is about. */
  id: string;
  idPersonaEmite?: number;
  idRed?: number;
  idGrupo?: number;
  /** 1 following, 2 urgent, 3 very urgent, 4 broadcast. */
  bandera?: number;
  texto?: string;
  /** The kind of what it is about, where that is not the usual one of its type. */
  idEntidad?: number;
  /** Further fields of its record, such as `passwordDeCifrado`, `avisosOriginales` or `identidadEmite`. */
  details?: Record<string, unknown>;
  fecha: number;
  nueva: boolean;
  estado?: 'ACEPTADA' | 'RECHAZADA' | 'ELIMINADA';
};

export type Notice = Omit<Notification, 'idNotificacion' | 'idPersona' | 'fecha' | 'nueva'> & {
  fecha?: number;
  nueva?: boolean;
};

/** The one source of counters, unread marks and refresh signals. */
const ledger = defineState((): Notification[] => []);

/** The types of which persons want no pushes, as "person:type". */
export const switchedOff = defineState(() => new Set<string>());

function signal(world: World, changed: Notification[]) {
  const personsOf = (entries: Notification[]) => entries.map(({ idPersona }) => idPersona);
  pusher(world).toPersons(personsOf(changed), 'getNotificaciones');
  pusher(world).toPersons(personsOf(changed.filter(({ bandera }) => bandera)), 'getNotificacionesConBanderas');
}

/** Nobody is notified of their own doing. */
export function notify(world: World, recipients: Iterable<number>, notice: Notice) {
  const added = [...recipients]
    .filter((idPersona) => idPersona !== notice.idPersonaEmite)
    .map((idPersona) => ({
      fecha: world.clock.now(),
      nueva: true,
      ...notice,
      idNotificacion: world.newId(),
      idPersona,
    }));
  ledger(world).push(...added);
  signal(world, added);
  const type = notice.idTipoNotificaciones;
  const title = notificationTypes.get(type)?.record.nombre;
  const target = type === 5 ? { category: 'message', idMensaje: Number(notice.id) } : { category: type };
  const wanted = added.filter(({ idPersona, nueva }) => nueva && !switchedOff(world).has(`${idPersona}:${type}`));
  sendPush(
    world,
    wanted.map(({ idPersona }) => idPersona),
    { ...target, title, body: notice.texto },
  );
}

export const notificationsOf = (world: World, idPersona: number) =>
  ledger(world).filter((entry) => entry.idPersona === idPersona);

export const pendingOf = (world: World, idPersona: number) =>
  ledger(world).filter((entry) => entry.idPersona === idPersona && entry.nueva);

export function markRead(
  world: World,
  idPersona: number,
  which: (entry: Notification) => boolean,
  estado?: Notification['estado'],
) {
  const read = pendingOf(world, idPersona).filter(which);
  for (const entry of read) Object.assign(entry, { nueva: false, estado });
  signal(world, read);
}
