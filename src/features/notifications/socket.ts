/*
 * Shows a local push notification of type alarm for each socket message handled under 'Alarma',
 * passing along the state of the signed-in user.
 */
import type { Id } from '@/core/utils/sameId';
import { defineHandler } from '@/service/socket/defineHandler';
import type { SocketMessage } from '@/service/socket/records';
import { showLocalPushNotification } from './localNotification';

type Alarm = { titulo?: string; idEvento: Id; idCalendario: Id; fechaInicio?: string; responseParams?: unknown };

export const manageAlarmMessages = defineHandler('Alarma', {
  // A missing title or date becomes empty text around the fixed line break. `void` drops whatever
  // the notification call returns, so the handler gives nothing back.
  display: ({ data }: SocketMessage<Alarm>, { user }) =>
    void showLocalPushNotification({
      type: 'alarm',
      data: {
        text: `${data.titulo ?? ''} \n${data.fechaInicio ?? ''}`,
        idCalendar: data.idCalendario,
        idEvento: data.idEvento,
        responseParams: JSON.stringify(data.responseParams),
      },
      userState: user.user?.estado,
    }),
});
