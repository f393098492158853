import { type LostAnswer, testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import { vi } from 'vitest';
import { getAllNotifications } from './actions';
import { answersOf } from './list/answers';

vi.mock('@/components/ui/overlays/confirm', () => ({ confirm: async () => true }));

const app = await appOnSandbox();

const answer = (method: string, idTipoNotificaciones: number, kind: 'accept' | 'reject'): LostAnswer => {
  const filter = { idTipoNotificaciones, soloNoLeidas: true };
  return {
    method,
    who: 'manager',
    open: () => [getAllNotifications({ stillWanted: () => true }, filter)],
    press({ notifications: { listed, allNotifications } }) {
      const record = listed[allNotifications?.[0] ?? ''];
      const send = record && answersOf(record)?.[kind];
      if (!send) throw new Error(`Nothing of type ${idTipoNotificaciones} to answer`);
      return send(record, 'De acuerdo');
    },
    async held() {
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
  answer('calendar_rechazarInvitacionAEvento', 29, 'reject'),
  answer('reuniones_aceptarInvitacion', 37, 'accept'),
  answer('reuniones_rechazarInvitacion', 37, 'reject'),
  answer('chats_aceptarNuevoChat', 51, 'accept'),
  answer('chats_rechazarNuevoChat', 51, 'reject'),
]);
