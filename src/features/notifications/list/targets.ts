/*
 * Decides where a notification leads when its row is pressed. The type picks a target from a
 * table, and the target reads the ids it needs from the notification and returns a thunk that
 * navigates, calls the server or does nothing. The net, event and meeting targets also serve the
 * answers, which open them after a successful reply. Where the server shows that the thing is
 * gone, the unread notification is cleared as well.
 */
import { maybeOpenURL } from '@/components/ui/outside/openApps';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { AppConfig } from '@/core/AppConfig';
import { push } from '@/core/navigation/navigation';
import { isInvalidTokenError } from '@/core/utils/isInvalidTokenError';
import { readEvent } from '@/features/calendar/openEvent';
import { openEntity } from '@/features/links/decodeLink';
import { getMeetingFromId } from '@/features/meetings/actions';
import { i18n, t } from '@/i18n';
import { DONE, type Outcome, type ServerAction, toldIfFails } from '@/service/callServer';
import { deleteNotification } from '../actions';
import { notificationsType as types } from '../NotificationUtils';
import { typeOf } from '../notificationTexts';
import type { NotificationRecord } from '../records';

type Target = (notification: NotificationRecord) => ServerAction;

/**
 * An id can hold several keys joined by colons: "3:7" gives ["3", "7"]. A missing id gives one
 * empty string, so the first part is always a string.
 */
const keyParts = ({ id = '' }: NotificationRecord) => String(id).split(':');
/**
 * "5->9" gives "9", and an id without an arrow gives undefined.
 */
const taskAfterArrow = ({ id = '' }: NotificationRecord) => String(id).split('->')[1];

/**
 * With one part the id is the event itself: "7" gives idEvento "7". With two, the calendar comes
 * first: "3:7" gives idCalendario "3" and idEvento "7".
 */
export function eventOf(notification: NotificationRecord) {
  const [first = '', second] = keyParts(notification);
  return second === undefined ? { idEvento: first } : { idCalendario: first, idEvento: second };
}

/** No answer, or a dead session, says nothing about what a notification points to. */
export const isRefusal = (outcome: Outcome) =>
  !outcome.ok && outcome.failure.kind === 'refused' && !isInvalidTokenError(outcome.failure);

/**
 * Wraps a plain side effect as a thunk. It runs on dispatch, not when the target is chosen, and
 * its result is dropped, so the outcome is DONE whatever it returns.
 */
const just =
  (run: () => unknown): ServerAction =>
  async () => {
    run();
    return DONE;
  };

const nothing = just(() => {});

/**
 * A notification that is no longer nueva needs no request, so calling this again on a read one is
 * harmless.
 */
const markRead: Target = ({ nueva, idNotificacion }) => (nueva ? deleteNotification({ idNotificacion }) : nothing);

const activity: Target = (notification) => just(() => push('activities', { idActivity: keyParts(notification)[0] }));

/**
 * The part after the arrow wins: "5->9" opens task 9, while "5:8" opens task 5.
 */
const task: Target = (notification) =>
  openEntity({ tipo: 'tarea', idTarea: taskAfterArrow(notification) ?? keyParts(notification)[0] });

/**
 * These types can point to either kind of thing, and only the arrow in the id tells them apart:
 * "5->9" is a task, "5" an activity.
 */
const taskOrActivity: Target = (notification) => (taskAfterArrow(notification) ? task : activity)(notification);

/**
 * Both the net and its idRed may be missing. The press then does nothing and still counts as done.
 */
export const net: Target = ({ red }) => (red?.idRed ? openEntity({ tipo: 'red', idRed: red.idRed }) : nothing);

/**
 * A refusal clears the notification in the background, while other failures leave it for another
 * try. Either way the read's own outcome is returned, so the caller still learns of the failure.
 */
export const event: Target = (notification) => async (dispatch) => {
  const outcome = await dispatch(readEvent(eventOf(notification)));
  if (outcome.ok) push('calendarEvent', { event: outcome.data });
  else if (isRefusal(outcome)) void dispatch(markRead(notification));
  return outcome;
};

/**
 * Without an id no request is made.
 */
export const meeting: Target = (notification) => async (dispatch) => {
  const outcome = notification.id
    ? await dispatch(toldIfFails(getMeetingFromId({ idReunion: notification.id })))
    : DONE;
  // Leaving here on a failure keeps the message below for a request that went through but brought
  // no meeting. A lost connection must not be reported as a meeting that no longer exists.
  if (!outcome.ok) return outcome;
  if (outcome.data) push('meeting', { meeting: outcome.data });
  else {
    void showAlert(t('MSG_atencion'), t('MSG_la_reunion_ya_no_existe'));
    if (notification.id) void dispatch(markRead(notification));
  }
  return outcome;
};

const ticket: Target = ({ id }) => openEntity({ tipo: 'ticketIncidencia', idTicket: id });

/**
 * Clearing the notification isn't awaited and doesn't depend on the opening, so it is sent even if
 * the person can't be opened.
 */
const person: Target = (notification) => (dispatch) => {
  void dispatch(markRead(notification));
  return dispatch(openEntity({ tipo: 'persona', idPersona: notification.personaEmite?.idPersona }));
};

/**
 * Without a net the screen isn't pushed, yet the outcome is still DONE.
 */
const suggestions: Target = ({ red }) =>
  just(() => red && push('inviteMembersNet', { net: red, sidebarOptionSelected: 'received-suggestions' }));

/** The password app reads the data as plain JSON. */
const goToQuelvaPass: Target =
  ({ entidad }) =>
  async (_, getState) => {
    // Read when the row is pressed, so it carries the person signed in at that moment.
    // JSON.stringify leaves out keys whose value is undefined, and currentDate is in milliseconds.
    const data = { idPersona: getState().user.user?.idPersona, notificationData: entidad, currentDate: Date.now() };
    await maybeOpenURL({
      url: `quelvapass://app?data=${JSON.stringify(data)}`,
      config: { appName: 'quelva-pass', appStoreLocale: i18n.locale, ...AppConfig.passwordApp },
      alertMessage: { title: t('MSG_atencion'), body: t('MVL_no_tiene_la_aplicacion_de_quelvapass') },
    });
    return DONE;
  };

/**
 * The condition is tested on each press with the notification as it is then, so one that has since
 * been answered can begin to open its target.
 */
const only =
  (holds: (notification: NotificationRecord) => boolean, target: Target): Target =>
  (notification) =>
    holds(notification) ? target(notification) : nothing;

/**
 * Unlike isNotRefused, this demands an explicit ACEPTADA. A missing estado passes only the other
 * test, which matters for meetings, because accepting one writes no estado to the row.
 */
const isAccepted = ({ nueva, estado }: NotificationRecord) => !nueva && estado === 'ACEPTADA';
const isNotRefused = ({ estado }: NotificationRecord) => !estado || estado === 'ACEPTADA';

/**
 * A type missing from this table gets the message that the action isn't available yet. Add a type
 * here to give it a target.
 */
const TARGETS: Partial<Record<number, Target>> = {
  [types.mencionActividad]: activity,
  [types.mencionComentario]: activity,
  [types.acuseDeRecibo]: activity,
  [types.nuevoDocumentoParaFirmar]: activity,
  [types.invitacionRed]: only(isAccepted, net),
  [types.respuestaInvitacionRed]: net,
  [types.respuestaTraspasoRed]: net,
  [types.aceptarSugerenciaInvitacion]: net,
  [types.tareaAsignada]: taskOrActivity,
  [types.cambioEstadoTarea]: taskOrActivity,
  [types.mencionTarea]: task,
  [types.nuevoFollowerTarea]: task,
  [types.nuevoSeguimientoTarea]: task,
  [types.invitacionEvento]: only(isAccepted, event),
  [types.respuestaInvitacionEvento]: event,
  [types.eliminaInvitacionEventoAceptada]: event,
  [types.invitacionEventoRechazada]: event,
  [types.sugerenciaInvitacion]: suggestions,
  [types.invitacionReunion]: only((notification) => !notification.nueva && isNotRefused(notification), meeting),
  [types.respuestaInvitacionReunion]: meeting,
  [types.novedadIncidencia]: ticket,
  [types.nuevaIncidencia]: ticket,
  [types.bajaUsuarioInvitado]: markRead,
  [types.solicitudBajaUsuarioInterno]: person,
  [types.invitacionBovedaAlmacenClaves]: only(isNotRefused, goToQuelvaPass),
  [types.secretoRecibidoAlmacenClaves]: only(isNotRefused, goToQuelvaPass),
  // Listed on purpose though it does nothing: without this entry a press would show the message
  // for unavailable actions.
  [types.validacionNuevoChat]: () => nothing,
};

/** What a press on a row of the list does. */
export const openNotification: Target = (notification) =>
  TARGETS[typeOf(notification)]?.(notification) ??
  just(() => showAlert('', t('MVL_esta_accion_todavia_no_esta_disponible_en_a_aplicacion')));
