/*
 * Loads the upcoming widget and decides what a press on a row opens. Upcoming records go straight
 * to a screen, chosen by the id they bear. A recent item holds only ids, so it is first turned
 * into a link target for openEntity, or its url is given to decodeLink. openRecent is an action
 * whose outcome goes back to its caller, whereas openUpcoming navigates at once and returns
 * nothing.
 */
import { typeEntities as kinds, linksTypes } from '@/components/ui/EntitiesUtils';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { push } from '@/core/navigation/navigation';
import { getEventsCalendar } from '@/features/calendar/mapEvents';
import type { CalendarEventRecord } from '@/features/calendar/records';
import { decodeLink, openEntity } from '@/features/links/decodeLink';
import type { LinkTarget } from '@/features/links/records';
import type { MeetingRecord } from '@/features/meetings/records';
import type { RecentItemRecord } from '@/features/recent/records';
import type { TaskRecord } from '@/features/tasks/records';
import { t } from '@/i18n';
import { callServer, DONE, type ServerAction } from '@/service/callServer';
import { type ComingSoonRecord, widgetsSlice } from './widgetsSlice';

export type Upcoming = CalendarEventRecord | TaskRecord | MeetingRecord;

/**
 * The default turns an answer without data into an empty record, so the store receives an object
 * and the column can show that nothing is coming up.
 */
export const getComingSoonWidget = () =>
  callServer(
    'widgets_getProximamente',
    {},
    { pick: (data: ComingSoonRecord = {}) => data, store: widgetsSlice.actions.WIDGETS_COMING_SOON },
  );

/** An upcoming item is a whole record, so it opens without a request. */
export function openUpcoming(item: Upcoming) {
  // The cast lets both ids be read from any of the three types. An event id wins over a task id,
  // and whatever has neither is taken for a meeting.
  const { idEvento, idTarea } = item as Partial<CalendarEventRecord & TaskRecord>;
  if (idEvento) {
    // The mapper works on lists, so the single item is wrapped in one. If it yields no event,
    // nothing opens.
    const [event] = getEventsCalendar({ events: [item as CalendarEventRecord] });
    if (event) push('calendarEvent', { event });
  } else if (idTarea) push('taskInfo', { task: item as TaskRecord });
  else push('newMeeting', { meeting: item as MeetingRecord });
}

/**
 * The kind is tested before the ids, since an item may carry several of them. A comment leads to
 * the activity that it belongs to.
 */
function targetOf(item: RecentItemRecord): LinkTarget | undefined {
  const { idEntidad, idActividad, idPagina, idFichero, idMensaje, idTarea, idEvento, idReunion } = item;
  if (idEntidad === kinds.actividad || idEntidad === kinds.comentario) return { tipo: 'actividad', idActividad };
  if (idEntidad === kinds.pagina) return { tipo: 'pagina', idPagina };
  if (idEntidad === kinds.fichero) return { tipo: 'fichero', idFichero };
  if (idEntidad === kinds.mensaje) return { tipo: 'mensaje', idMensaje };
  if (idEntidad === kinds.reunion) return { tipo: 'reunion', idReunion };
  // A task may have an event id as well: with idEvento 5 and idTarea 9 it skips this line because
  // of its kind and opens task 9. An item of a kind not handled above, with the same ids, opens
  // event 5.
  if (idEvento && idEntidad !== kinds.tarea) return { tipo: 'eventoCalendario', idEvento };
  if (idTarea) return { tipo: 'tarea', idTarea };
  return idReunion ? { tipo: 'reunion', idReunion } : undefined;
}

export const openRecent =
  (item: RecentItemRecord): ServerAction =>
  async (dispatch) => {
    if (item.idEntidad !== kinds.brimelLink) {
      const target = targetOf(item);
      // An item that leads nowhere ends as DONE, so the press does nothing and is not reported as
      // a failure.
      return target ? dispatch(openEntity({ ...target, idReciente: item.idReciente })) : DONE;
    }
    const outcome = await dispatch(decodeLink({ url: item.urlShort }));
    // Only a refusal of a public link gets this explanation. The alert is not awaited, and the
    // outcome is returned in every case, so the caller still learns of the failure.
    if (!outcome.ok && outcome.failure.kind === 'refused' && item.idTipoEnlace === linksTypes.public) {
      const why = 'MSG_error_descodificando_el_enlace_asegurese_de_que_el_enlace_no_tenia_caducidad_ni_contrasena';
      void showAlert(t('MSG_atencion'), t(why));
    }
    return outcome;
  };
