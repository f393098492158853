/*
 * Lists the answers to notifications that must survive a lost server reply and hands them to a
 * shared test run against the sandbox app. Each case names the server method, loads the unread
 * notifications of one type, presses an answer on the first, and says how to read what the server
 * holds. Most presses go through the same table of answers that the list uses, so its look-ups are
 * tested too.
 */
import { type LostAnswer, testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import { vi } from 'vitest';
import { acceptEventInvitation } from '@/features/nets/actions/invitations';
import type { ServerAction } from '@/service/callServer';
import { notificationsOf } from '../../../sandbox/features/notifications/ledger';
import { deleteNotification, foundAnswered, getAllNotifications } from './actions';
import { answersOf, ofEvent } from './list/answers';
import type { NotificationRecord } from './records';

// Every question is answered with yes, so answers that ask first reach their request without a
// dialog. Vitest hoists this mock above the imports, so the modules under test get it.
vi.mock('@/components/ui/overlays/confirm', () => ({ confirm: async () => true }));

/**
 * Awaited at the top level because the cases below are registered with a ready app.
 */
const app = await appOnSandbox();

const ORGANISER = 12;

/**
 * For cases where the answer table doesn't fit, such as a plain deletion, the press builds its own
 * action from the record.
 */
type Press = (record: NotificationRecord) => ServerAction | undefined;

/**
 * The same filter serves loading and checking, so both look at unread notifications of one type.
 */
const answer = (method: string, idTipoNotificaciones: number, kind: 'accept' | 'reject' | Press): LostAnswer => {
  const filter = { idTipoNotificaciones, soloNoLeidas: true };
  return {
    method,
    who: 'manager',
    open: () => [getAllNotifications({ stillWanted: () => true }, filter)],
    press({ notifications: { listed, allNotifications } }) {
      // Takes the first in the loaded order. With nothing loaded the empty key finds no record,
      // and the press throws below.
      const record = listed[allNotifications?.[0] ?? ''];
      const send =
        record && (typeof kind === 'function' ? kind(record) : answersOf(record)?.[kind](record, 'De acuerdo'));
      // A sandbox without a matching notification has to fail loudly, or the case would pass
      // without having sent anything.
      if (!send) throw new Error(`Nothing of type ${idTipoNotificaciones} to answer`);
      return send;
    },
    async held() {
      // Asks the server directly, not the app's store, so the check can't be fooled by a row that
      // only looks answered. An answered notification should drop out, since only unread ones are
      // requested.
      const params = { ...filter, fechaDesde: '', fechaHasta: '', idNotificacionOffset: '', numNotificaciones: 100 };
      const method = 'notificaciones_getTodasLasNotificacionesDeIdPersona';
      const { arrayNotificaciones } = await app.sandbox.callAs<{ arrayNotificaciones: unknown[] }>(
        'manager',
        method,
        params,
      );
      return arrayNotificaciones;
    },
  };
};

testLostAnswers(app, [
  answer('invitaciones_aceptarInvitacionARed', 1, 'accept'),
  answer('invitaciones_rechazarInvitacionARed', 1, 'reject'),
  answer('invitaciones_aceptarTraspasoRed', 15, 'accept'),
  answer('invitaciones_rechazarTraspasoRed', 15, 'reject'),
  // The first of its two calls only names the events that collide.
  answer('calendar_aceptarInvitacionAEvento', 29, (record) =>
    acceptEventInvitation({ ...ofEvent(record), ignorarComprobacion: true }, foundAnswered(record, 'ACEPTADA')),
  ),
  answer('calendar_rechazarInvitacionAEvento', 29, 'reject'),
  {
    ...answer('calendar_rechazarInvitacionAEvento', 29, 'reject'),
    name: 'what the organiser hears',
    // Replaces only the name and the check of the case above. Here the effect is read from the
    // organiser's notifications in the sandbox world, not from the manager's own list.
    held: async () => notificationsOf(app.sandbox.world, ORGANISER),
  },
  answer('notificaciones_deleteNotificacionesByIdNotificacion', 8, (record) => deleteNotification(record)),
  answer('reuniones_aceptarInvitacion', 37, 'accept'),
  answer('reuniones_rechazarInvitacion', 37, 'reject'),
  answer('chats_aceptarNuevoChat', 51, 'accept'),
  answer('chats_rechazarNuevoChat', 51, 'reject'),
]);
