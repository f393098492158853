import { pusher } from '../../core/push';
import { defineState, type World } from '../../core/world';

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
  fecha: number;
  nueva: boolean;
};

type Notice = Omit<Notification, 'idNotificacion' | 'idPersona' | 'fecha' | 'nueva'> & { fecha?: number };

/** The one source of counters, unread marks and refresh signals. */
const ledger = defineState((): Notification[] => []);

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
      ...notice,
      idNotificacion: world.newId(),
      idPersona,
      nueva: true,
    }));
  ledger(world).push(...added);
  signal(world, added);
}

export const pendingOf = (world: World, idPersona: number) =>
  ledger(world).filter((entry) => entry.idPersona === idPersona && entry.nueva);

export function markRead(world: World, idPersona: number, which: (entry: Notification) => boolean) {
  const read = pendingOf(world, idPersona).filter(which);
  for (const entry of read) entry.nueva = false;
  signal(world, read);
}
