/*
 * Holds the questions asked before an event is removed, and the removal itself. askToRemove yields
 * a Scope, or undefined when the user backs out, and removeEvent takes such a Scope; askScope also
 * serves the editor. removeEvent shows an alert for its failures itself, so its callers get
 * CANCELLED for an error already reported.
 */
import { confirm } from '@/components/ui/overlays/confirm';
import { unlessMayBeDone } from '@/components/ui/overlays/failures';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { t } from '@/i18n';
import { CANCELLED, DONE, type ServerAction } from '@/service/callServer';
import { cancelReservation, deleteEventCalendar, refreshEvent, type Scope } from '../../actions/events';
import type { MappedCalendarEvent } from '../../records';
import { serverText, wallNow } from '../../wallClock';

/** Asks whether an occurrence alone is meant, or it and all that follow. */
export async function askScope(title: string, onlyThis: string, fromThisOn: string): Promise<Scope | undefined> {
  const buttons = [{ text: onlyThis }, { text: fromThisOn }, { text: t('MVL_cancelar'), style: 'cancel' as const }];
  const pressed = await showAlert(
    title,
    t('MVL_este_evento_es_parte_de_una_repeticion_que_desea_hacer_PREGUNTA'),
    buttons,
    { cancelable: true },
  );
  return ([{ soloEsteEvento: 1 }, { todosEnAdelante: 1 }] as const)[pressed ?? -1];
}

export async function askToRemove({ repeat, esRecurso }: MappedCalendarEvent): Promise<Scope | undefined> {
  if (repeat?.esRepeticion)
    return askScope(t('MSG_atencion'), t('MSG_borrar_solo_este_evento'), t('MSG_borrar_todos_los_eventos_en_adelante'));
  const [title, question, accept] = esRecurso
    ? (['MSG_cancelar_reserva__ALMACENES', 'MSG_deseas_cancelar_esta_reserva_PREGUNTA', 'MSG_aceptar'] as const)
    : (['MSG_eliminar_evento', 'MSG_desea_eliminar_el_evento_PREGUNTA', 'MSG_eliminar'] as const);
  // An empty Scope means yes with nothing to choose, undefined means no; a caller has to test for
  // undefined, not for emptiness.
  return (await confirm(t(title), t(question), { acceptText: t(accept), destructive: true, cancelable: false }))
    ? {}
    : undefined;
}

/** A single booking is cancelled; a repeated one is deleted, like any other event. */
export const removeEvent =
  ({ idEvento, idCalendar, esRecurso, repeat }: MappedCalendarEvent, scope: Scope): ServerAction =>
  async (dispatch, getState) => {
    const { calendars, user } = getState();
    const cancels = esRecurso && !repeat?.esRepeticion;
    const fechaFin = serverText(wallNow(user.user?.timeZone), 'DD/MM/YYYY HH:mm');
    const idAlmacen = calendars.calendars?.[idCalendar]?.red?.idRed;
    const outcome = await dispatch(
      cancels ? cancelReservation({ idEvento, fechaFin, idAlmacen }) : deleteEventCalendar({ idEvento, ...scope }),
    );
    if (outcome.ok || outcome.failure.kind === 'cancelled') return outcome;
    // Recognised by its Spanish wording alone, so a failure phrased differently goes to the alert.
    const isGone = outcome.failure.text.includes('No se encontró el evento');
    if (isGone) dispatch(refreshEvent({ idEvento }));
    // A booking that no longer exists has reached the wanted state and counts as done; under
    // deletion a missing event still gets the alert.
    if (isGone && cancels) return DONE;
    void showAlert(t('MSG_atencion'), unlessMayBeDone(outcome.failure, t('MSG_se_ha_producido_un_error')));
    return CANCELLED;
  };
