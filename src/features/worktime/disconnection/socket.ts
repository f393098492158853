/*
 * Handles the socket messages about digital disconnection. A change of state rereads the person
 * concerned from the server, while the warnings drive the countdown message in the store or raise
 * an alert. Except for the reread of listed people and for posponer, the handlers act only when
 * the message's idPersona is that of the signed-in user.
 */
import { showAlert } from '@/components/ui/overlays/showAlert';
import { sessionTimeout } from '@/core/sessionScope';
import type { RootState } from '@/core/store/store';
import { type Id, sameId } from '@/core/utils/sameId';
import { getUserById } from '@/features/people/actions/users';
import { updateUserState } from '@/features/session/actions/presence';
import { getUserData } from '@/features/session/actions/userData';
import { type TextKey, t } from '@/i18n';
import { defineHandler, type SocketHandler } from '@/service/socket/defineHandler';
import type { SocketMessage } from '@/service/socket/records';
import { resetDigitalDisconnectionMessage, showDigitalDisconnectionMessage } from './actions';

type Notice = { idPersona: Id; minutosFaltan?: number };

const isOwn = ({ idPersona }: Notice, { user }: RootState) => sameId(idPersona, user.user?.idPersona);

function tellLater(what: TextKey, button: TextKey) {
  // Both texts are translated when the timer fires, one second later, not when the message
  // arrives.
  sessionTimeout(() => void showAlert('', `${t(what)}: ${t('MSG_desconexion_digital')}`, [{ text: t(button) }]), 1000);
}

const rereadPerson: SocketHandler<Notice> = ({ subtipo, data }, state, dispatch) => {
  // Runs before the check for the own person, so that others' changes reach the loaded people too.
  // With none loaded there is nothing to renew.
  if (state.users.users?.length) void dispatch(getUserById({ idPersona: data.idPersona, forzar: true }));
  if (!isOwn(data, state)) return;
  // The presence follows only a successful reread, half a second later. A 'desconectado' ends with
  // the reread itself.
  void dispatch(getUserData()).then(({ ok }) => {
    if (ok && subtipo === 'conectado')
      sessionTimeout(() => void dispatch(updateUserState({ newState: 'conectado' })), 500);
  });
};

export const manageDigitalDisconnectionMessages = defineHandler('Desconexión digital', {
  desconectado: rereadPerson,
  conectado: rereadPerson,
  avisoConectado: ({ data }: SocketMessage<Notice>, state) => {
    if (isOwn(data, state) && Number(data.minutosFaltan) === 0) tellLater('MSG_ha_salido_del_modo', 'MSG_aceptar');
  },
  avisoDesconectado: ({ data }: SocketMessage<Notice>, state, dispatch) => {
    if (!isOwn(data, state)) return;
    // At 0 the countdown gives way to an alert. Otherwise 10, 5 and 1 show it and 7 does not. An
    // undefined value becomes NaN, which passes none of the tests.
    const minutes = Number(data.minutosFaltan);
    if (minutes === 0) {
      dispatch(resetDigitalDisconnectionMessage());
      tellLater('MSG_ha_entrado_en_el_modo', 'MSG_continuar');
    } else if (minutes === 1 || minutes % 5 === 0) dispatch(showDigitalDisconnectionMessage({ minutes }));
  },
  posponer: (_message, _state, dispatch) => void dispatch(resetDigitalDisconnectionMessage()),
});
