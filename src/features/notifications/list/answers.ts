/*
 * Holds how each answerable type of notification is accepted or rejected. A table gives each type
 * a pair of thunks; each wraps one specific request in a shared sequence that sends it, refreshes
 * the list, updates the row and may open what was answered. The requests that need a password, a
 * choice or a confirmation ask for it first and end as CANCELLED when the user backs out.
 */
import { confirm } from '@/components/ui/overlays/confirm';
import { watchSession } from '@/core/sessionScope';
import { bestUserName } from '@/core/utils/UserUtils';
import { acceptMeeting, rejectMeeting } from '@/features/meetings/actions';
import {
  acceptEventInvitation,
  acceptNetInvitation,
  acceptTransferNet,
  rejectEventInvitation,
  rejectNetInvitation,
  rejectTransferNet,
} from '@/features/nets/actions/invitations';
import { askNewNetPassword } from '@/features/nets/gate/askPassword';
import { getEncryptedPassword } from '@/features/nets/passwords';
import { t } from '@/i18n';
import { CANCELLED, type LookUp, type ServerAction } from '@/service/callServer';
import {
  acceptNewChat,
  checkNotification,
  deleteNotification,
  foundAnswered,
  getNotifications,
  rejectNewChat,
  renewNotification,
} from '../actions';
import { notificationsType as types } from '../NotificationUtils';
import { generateEventCalendarNotificationAlert, typeOf } from '../notificationTexts';
import type { NotificationAnswer, NotificationRecord } from '../records';
import { event, eventOf, isRefusal, meeting, net } from './targets';

type Answer = (notification: NotificationRecord, reason: string) => ServerAction;
/**
 * A Send makes the request itself and is also handed the look-up. settles supplies that look-up
 * and so turns a Send into an Answer, which callers can run with a notification and a reason
 * alone.
 */
type Send = (notification: NotificationRecord, reason: string, lookUp: LookUp<null>) => ServerAction;
type Answers = { accept: Answer; reject: Answer; takesReason?: true };

/** Sends an answer; once the server has it, the row shows it, and what it was about may open. */
const settles =
  (answer: NotificationAnswer) =>
  (send: Send, estado?: NotificationAnswer, open?: (notification: NotificationRecord) => ServerAction): Answer =>
  (notification, reason) =>
  async (dispatch) => {
    // The look-up is built from the notification and the answer fixed by accepts or rejects, so a
    // Send placed under the wrong one would look for the opposite answer.
    const outcome = await dispatch(send(notification, reason, foundAnswered(notification, answer)));
    // What was answered on another device meanwhile is refused here.
    if (isRefusal(outcome)) await dispatch(renewNotification(notification));
    else if (!outcome.ok) return outcome;
    // Reached after a success and after a refusal, since in both cases the list may have changed.
    // It isn't awaited, so the row and the opening don't wait for the reload.
    void dispatch(getNotifications());
    if (!outcome.ok) return outcome;
    // estado is the third thing a table entry chooses, apart from the answer sent. When it is left
    // out, the row's earlier estado is overwritten with undefined.
    const answered = { ...notification, nueva: false, estado };
    dispatch(checkNotification(answered));
    // The answered copy, not the original, goes to the target. The outcome of opening then
    // replaces that of the answer, so a caller can get a failure although the answer was accepted.
    return open ? dispatch(open(answered)) : outcome;
  };

const accepts = settles('ACEPTADA');
const rejects = settles('RECHAZADA');

const acceptNet: Send =
  ({ id, red, personaEmite, idEquipo, passwordDeCifrado }, _, lookUp) =>
  async (dispatch) => {
    const invitation = { id, net: red, person: personaEmite, idEquipo };
    // Without passwordDeCifrado there is nothing to re-encrypt under a password of the user's own,
    // so the invitation goes out at once.
    if (!passwordDeCifrado) return dispatch(acceptNetInvitation(invitation, lookUp));
    const nuevoPasswordDeCifrado = await askNewNetPassword();
    // An empty password counts as backing out, and nothing has been sent by then.
    if (!nuevoPasswordDeCifrado) return CANCELLED;
    const passwords = { passwordDeCifrado: getEncryptedPassword(passwordDeCifrado), nuevoPasswordDeCifrado };
    return dispatch(acceptNetInvitation({ ...invitation, ...passwords }, lookUp));
  };

/**
 * Each line ends in a line break and a missing one keeps its dash: ['A', undefined] gives "- A",
 * then "- ".
 */
const listOf = (lines: (string | undefined)[]) => lines.map((line) => `- ${line ?? ''}\n`).join('');

/**
 * The id goes out whole, while idEvento is only the event's part of it: for an id of "3:7" they
 * are "3:7" and "7".
 */
export const ofEvent = (notification: NotificationRecord) => ({
  id: notification.id,
  idNotificacion: notification.idNotificacion,
  idEvento: eventOf(notification).idEvento,
});

/**
 * Accepting can take two requests. The first lets the server report events that collide; the
 * second is sent only if the user insists, and tells the server to skip that check.
 */
const acceptEvent: Send = (notification, motivoAceptacion, lookUp) => async (dispatch) => {
  // Taken before the question, because the dialog can stay open while the session changes. The
  // check after it keeps the answer from going out under another session.
  const sameSession = watchSession();
  const alarms = Object.values(notification.avisosOriginales ?? {}).map(generateEventCalendarNotificationAlert);
  // With no alarms the question is skipped and this is false, which is sent as copiarAlarmas 0.
  // Keeping them sends 1.
  const keepsAlarms =
    alarms.length > 0 &&
    (await confirm(t('MSG_mantener_avisos_del_evento_PREGUNTA'), listOf(alarms), {
      cancelText: t('MSG_quitar_los_avisos'),
      acceptText: t('MSG_mantener_los_avisos'),
      cancelable: false,
    }));
  if (!sameSession()) return CANCELLED;
  const acceptance = { ...ofEvent(notification), motivoAceptacion, copiarAlarmas: Number(keepsAlarms) };
  const outcome = await dispatch(acceptEventInvitation(acceptance, lookUp));
  // A failed outcome yields an empty list here, so it is returned unchanged by the next line and
  // never leads to the question about collisions.
  const collisions = (outcome.ok && outcome.data?.colisiones?.eventos) || [];
  if (collisions.length === 0) return outcome;
  const insists = await confirm(
    t('MSG_ya_ha_confirmado_otro_evento_para_esa_misma_fecha_con_titulo'),
    listOf(collisions.map(({ titulo }) => titulo)),
    { acceptText: t('MSG_aceptar_invitacion'), cancelable: false },
  );
  // The same acceptance is repeated, alarm choice included, so the user isn't asked about that
  // twice.
  return insists ? dispatch(acceptEventInvitation({ ...acceptance, ignorarComprobacion: true }, lookUp)) : CANCELLED;
};

/** A meeting whose answer the server refuses is gone, and its notification goes with it. */
const answerMeeting =
  (send: typeof acceptMeeting): Send =>
  ({ id = '', idNotificacion }, _, lookUp) =>
  async (dispatch) => {
    // The refusal is still returned after the deletion, so settles handles it as it does other
    // refusals. The deletion is awaited and therefore comes before the renewal.
    const outcome = await dispatch(send({ id }, lookUp));
    if (isRefusal(outcome)) await dispatch(deleteNotification({ idNotificacion }));
    return outcome;
  };

const acceptChat: Send =
  ({ id = '', personaEmite }, motivacion, lookUp) =>
  async (dispatch) => {
    // An empty reason stays an empty string, so the question then ends after the person's name.
    const reply = motivacion && `${t('MSG_con_la_siguiente_respuesta')}\n"${motivacion}"`;
    const question = `${t('MSG_va_a_validar_la_creacion_de_un_nuevo_chat_por_parte_de')} ${bestUserName(personaEmite)} ${reply}`;
    const agreed = await confirm(t('MSG_atencion'), question, { cancelable: false });
    return agreed ? dispatch(acceptNewChat({ idChat: id, motivacion }, lookUp)) : CANCELLED;
  };

/**
 * Entries differ in what follows a successful answer: the estado written to the row and the target
 * opened. Rejecting an event opens its net, for example, while rejecting a meeting opens nothing.
 * takesReason marks the types whose requests use the reason; the others ignore that argument.
 */
const ANSWERS: Partial<Record<number, Answers>> = {
  [types.invitacionRed]: {
    accept: accepts(acceptNet, 'ACEPTADA', net),
    reject: rejects((invitation, _, lookUp) => rejectNetInvitation({ invitation }, lookUp), 'RECHAZADA'),
  },
  [types.traspasoRed]: {
    accept: accepts((offer, _, lookUp) => acceptTransferNet(offer, lookUp), undefined, net),
    reject: rejects((offer, _, lookUp) => rejectTransferNet(offer, lookUp)),
  },
  [types.invitacionEvento]: {
    takesReason: true,
    accept: accepts(acceptEvent, 'ACEPTADA', event),
    reject: rejects(
      (invitation, motivoRechazo, lookUp) => rejectEventInvitation({ ...ofEvent(invitation), motivoRechazo }, lookUp),
      'RECHAZADA',
      net,
    ),
  },
  [types.invitacionReunion]: {
    accept: accepts(answerMeeting(acceptMeeting), undefined, meeting),
    reject: rejects(answerMeeting(rejectMeeting)),
  },
  [types.validacionNuevoChat]: {
    takesReason: true,
    accept: accepts(acceptChat, 'ACEPTADA'),
    reject: rejects(({ id = '' }, motivacion, lookUp) => rejectNewChat({ idChat: id, motivacion }, lookUp)),
  },
};

/** Nothing for a type that asks for no answer. */
export const answersOf = (notification: NotificationRecord) => ANSWERS[typeOf(notification)];

/**
 * The rejection comes in as a ready action and does nothing until it is dispatched, so declining
 * the question leaves the notification untouched.
 */
export const rejectAfterAsking =
  (reject: ServerAction): ServerAction =>
  async (dispatch) => {
    const question = t('MSG_desea_rechazar_la_notificacion_INTERROGACION');
    return (await confirm(t('MSG_atencion'), question, { cancelable: false })) ? dispatch(reject) : CANCELLED;
  };
