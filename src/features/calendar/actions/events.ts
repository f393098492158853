import { sessionTimeout } from '@/core/sessionScope';
import type { Thunk } from '@/core/store/store';
import { DAY_MS } from '@/core/utils/durations';
import { createRereads } from '@/core/utils/rereads';
import { type Id, sameId } from '@/core/utils/sameId';
import { parseServerTime } from '@/core/utils/serverTime';
import { getActividad } from '@/features/activities/actions/reads';
import { findActivity, postIn } from '@/features/activities/activitiesSlice';
import type { ActivityRecord } from '@/features/activities/records';
import { callServer, type ServerAction, saveOnServer } from '@/service/callServer';
import { heard } from '@/service/echoes';
import { found, holds, newSince } from '@/service/found';
import type { FileToUpload } from '@/service/uploads/records';
import { uploadToServer } from '@/service/uploads/uploadToServer';
import { getParamsToGetEvents, type MonthWindow } from '../CalendarUtils';
import { calendarsSlice, EVENT_CHANGES } from '../calendarsSlice';
import { INVITATIONS } from '../mapEvents';
import type { CalendarEventRecord, EventsByCalendars } from '../records';
import { readWall, serverText } from '../wallClock';
import { getOwnCalendars, toldByScreen } from './calendars';

const { actions } = calendarsSlice;

const PREFETCH_DELAY_MS = 500;

type Events = { eventosPorCalendario?: EventsByCalendars };

let lastAsked: MonthWindow | undefined;

/** Only the months asked for last are stored: an earlier answer may be in another time zone. */
export const getEventsCalendars =
  ({ reset, ...months }: MonthWindow & { reset?: boolean }): ServerAction =>
  (dispatch) => {
    const { timeZone, ...days } = months;
    const asked = { ...months };
    lastAsked = asked;
    return dispatch(
      callServer<Events | undefined>(
        'calendar_listEvents',
        { ...days, ...(timeZone && { timezone: timeZone }) },
        {
          stillWanted: () => lastAsked === asked,
          store: (data) =>
            actions.CALENDARS_GET_EVENTS_SUCCESS({
              eventsByCalendars: data?.eventosPorCalendario ?? {},
              months,
              reset,
            }),
          keepPushed: EVENT_CHANGES,
        },
      ),
    );
  };

/** For the way in. It waits by itself, so that the home is drawn first. */
export const prefetchCalendars = (): Thunk => (dispatch, getState) => {
  const earlier = lastAsked;
  sessionTimeout(() => {
    void dispatch(getOwnCalendars());
    const { user } = getState().user;
    // The month view may have been quicker.
    if (!user || lastAsked !== earlier) return;
    const today = new Date();
    const around = { month: today.getMonth(), year: today.getFullYear(), numPreviousMonths: 2, numLaterMonths: 6 };
    void dispatch(getEventsCalendars(getParamsToGetEvents({ ...around, timeZone: user.timeZone })));
  }, PREFETCH_DELAY_MS);
};

type Wanted = { idEvento: Id; idCalendario?: Id };

/** The occurrences of a series have ids that contain its own, so the first of them answers for it. */
function findEvent(answer: EventsByCalendars, { idEvento, idCalendario }: Wanted) {
  const calendar =
    idCalendario === undefined ? Object.values(answer).find(({ eventos }) => eventos?.length) : answer[idCalendario];
  const events = (calendar ?? answer[INVITATIONS])?.eventos ?? [];
  return (
    events.find((event) => sameId(event.idEvento, idEvento)) ??
    events.find((event) => String(event.idEvento).includes(String(idEvento)))
  );
}

/** Gives the server's record in the person's own time zone, or nothing when the event is gone. */
export const getEventByEventId =
  (wanted: Wanted): ServerAction<CalendarEventRecord | undefined> =>
  async (dispatch) => {
    const outcome = await dispatch(
      callServer(
        'calendar_listEvents',
        { idEvento: wanted.idEvento, soloCalendariosEventos: true },
        {
          pick: (data?: Events) => data?.eventosPorCalendario ?? {},
          store: (eventsByCalendars, { user }) =>
            actions.CALENDARS_GET_EVENT_SUCCESS({ eventsByCalendars, timeZone: user.user?.timeZone }),
          keepPushed: EVENT_CHANGES,
        },
      ),
    );
    return outcome.ok ? { ok: true, data: findEvent(outcome.data, wanted) } : outcome;
  };

const reread = createRereads();

/**
 * Reads the months on show again, and forgets the other months, where a changed series may have occurrences. A failure is
 * told by the month view, which offers another try.
 */
export const reloadEvents = (): Thunk => (dispatch, getState) =>
  void reread('months', async () => {
    if (!getState().calendars.months || !lastAsked) return;
    const read = await dispatch(getEventsCalendars({ ...lastAsked, reset: true }));
    if (!read.ok && read.failure.kind !== 'cancelled') dispatch(actions.CALENDARS_FELL_BEHIND());
  });

/** Brings the held events in line with a change that was made here or pushed. */
export const refreshEvent =
  ({ idEvento, isRecurrent }: { idEvento?: Id; isRecurrent?: boolean }): Thunk =>
  (dispatch, getState) => {
    const { calendars, user } = getState();
    if (isRecurrent || !idEvento || calendars.months?.timeZone !== user.user?.timeZone) return dispatch(reloadEvents());
    void reread(idEvento, async () => {
      const read = await dispatch(getEventByEventId({ idEvento }));
      // It could not be read, is gone, or has become a series.
      if (!read.ok || !sameId(read.data?.idEvento, idEvento)) dispatch(reloadEvents());
    });
  };

/** One occurrence of a series, or that one and all that follow. */
export type Scope = { soloEsteEvento?: 1; todosEnAdelante?: 1 };

const scopeOf = ({ soloEsteEvento, todosEnAdelante }: Scope) =>
  soloEsteEvento ? { soloEsteEvento } : todosEnAdelante && { todosEnAdelante };

export type EventParams = {
  idCalendario: Id | null;
  titulo: string;
  descripcion: string | null;
  ubicacion: string | null;
  latitud?: number;
  longitud?: number;
  fechaInicio: string;
  horaInicio: string;
  /** Of an all-day event, its last day. */
  fechaFin: string;
  horaFin: string;
  repeticionFreq: string | null;
  repeticionUnidad: number;
  repeticionInicio: string;
  repeticionFin: string;
  avisos: string;
  invitados: string;
  timezone?: string;
  diaCompleto?: 1;
  ocupado: number;
  indefinido: number;
  fechaFinIndeterminada?: boolean;
  aceptarInvitacionPropia?: boolean;
  comprobarColisiones?: boolean;
  idReunion?: 1;
};

/** The activity or comment that a new event belongs to. */
export type EventOwner = { idEntidad?: number; id?: Id; idRed?: number; idGrupo?: number };

/** With collisions nothing has been saved. */
export type SavedEvent = { idEvento?: Id; collisions: { titulo?: string }[] };

function dayAfter(day: string) {
  const wall = readWall(day);
  return wall === undefined ? day : serverText(wall + DAY_MS, 'DD/MM/YYYY');
}

type SentEvent = EventParams & EventOwner & Scope & { idEvento?: Id };

/** A part of a series that is changed leaves it, and stands on its day as an event of its own. */
function foundEvent({ idEvento, titulo, descripcion, timezone, diaCompleto, ...sent }: SentEvent) {
  const { year, month = 1, date } = parseServerTime(sent.fechaInicio) ?? {};
  const itsDay = { yearStart: year, monthStart: month - 1, dateStart: date, yearEnd: year, monthEnd: month - 1 };
  const read = callServer<Events | undefined>('calendar_listEvents', { ...itsDay, dateEnd: date, timezone });
  const start = readWall(diaCompleto ? sent.fechaInicio : `${sent.fechaInicio} ${sent.horaInicio}`);
  const end = readWall(diaCompleto ? dayAfter(sent.fechaFin) : `${sent.fechaFin} ${sent.horaFin}`);
  return found(read, (data, { before, isMe, isFresh }): SavedEvent | undefined => {
    const event = Object.values(data?.eventosPorCalendario ?? {})
      .flatMap(({ eventos }) => eventos ?? [])
      .filter((one) =>
        idEvento ? isMe(one.persona) && !sameId(one.idEvento, idEvento) : isFresh(one.persona, one.fechaCreacion),
      )
      .filter((one) => readWall(one.fechaInicioStr) === start && readWall(one.fechaFinStr) === end)
      .find((one) => holds(one, { titulo, descripcion }));
    const isHidden = before.calendars.calendars?.[sent.idCalendario ?? '']?.oculto;
    if (!event && isHidden) throw new Error('Nobody knows what is in a hidden calendar');
    return event && { idEvento: idEvento ?? event.idPadre ?? event.idEvento, collisions: [] };
  });
}

/** An activity lists its events, also those in a calendar that the person doesn't follow. */
function foundInPost({ id, titulo }: SentEvent) {
  // A comment's own id has a colon too.
  const [idActividad = '', ...ofComment] = String(id).split(':');
  const idComentario = ofComment.join(':');
  function eventsIn(activity?: ActivityRecord) {
    const post = postIn(activity, { idComentario });
    return post && (post.eventos ?? []);
  }
  return found(getActividad({ idActividad }), (activity, { before }): SavedEvent | undefined => {
    const added = newSince(eventsIn(findActivity(before, idActividad)), eventsIn(activity) ?? [], 'idEvento');
    const event = added.find((one) => holds(one, { titulo }));
    return event && { idEvento: event.idEvento, collisions: [] };
  });
}

function saveEvent(method: string, event: SentEvent, analytics?: true) {
  const { latitud, longitud, soloEsteEvento, todosEnAdelante, ...fields } = event;
  const scope = scopeOf(event);
  return saveOnServer(
    method,
    {
      ...fields,
      ...scope,
      ...(latitud && longitud && { latitud, longitud }),
      fechaFin: event.diaCompleto ? dayAfter(event.fechaFin) : event.fechaFin,
      aceptarInvitacionPropia: event.aceptarInvitacionPropia ?? false,
      fechaFinIndeterminada: event.fechaFinIndeterminada ?? false,
      comprobarColisiones: event.comprobarColisiones ?? true,
      marcarReciente: true,
    },
    {
      pick: (data?: { idEvento?: Id; colisiones?: { eventos?: SavedEvent['collisions'] } }): SavedEvent => ({
        idEvento: event.idEvento ?? data?.idEvento,
        collisions: data?.colisiones?.eventos ?? [],
      }),
      store: ({ idEvento, collisions }) =>
        collisions.length ? undefined : refreshEvent({ idEvento, isRecurrent: !!(scope || event.repeticionFreq) }),
      analytics,
      repeatable: !!event.idEvento,
      // Only what has left its series is refused a second time.
      lookUp: event.idEvento
        ? scope && foundEvent(event)
        : heard(
            ({ idEvento }: SavedEvent): SavedEvent => ({ idEvento, collisions: [] }),
            (event.id ? foundInPost : foundEvent)(event),
          ),
    },
  );
}

export const addEventCalendar = (event: EventParams & EventOwner) => saveEvent('calendar_addEvent', event, true);

export const editEventCalendar = (event: EventParams & Scope & { idEvento: Id }) =>
  saveEvent('calendar_updateEvent', event);

type Import = { idCalendario: Id; icsFile: FileToUpload; addEventosPasados: boolean };

export const addEventCalendarFromFile = ({ idCalendario, icsFile, addEventosPasados }: Import) =>
  uploadToServer<Pick<CalendarEventRecord, 'idEvento'>[]>(
    'calendar_addEvent',
    { idCalendario, ...(addEventosPasados && { addEventosPasados: 1 }), icsFile },
    {
      type: 'ws',
      store: reloadEvents,
      analytics: true,
      // It adds only what is missing.
      repeatable: true,
      ...toldByScreen,
    },
  );

export const deleteEventCalendar = ({ idEvento, ...scope }: Scope & { idEvento: Id }) =>
  saveOnServer(
    'calendar_delEvent',
    { idEvento, ...scopeOf(scope) },
    {
      store: () => [actions.CALENDARS_DELETE_EVENT_SUCCESS({ idEvento }), ...(scopeOf(scope) ? [reloadEvents()] : [])],
      repeatable: true,
      lookUp: found(getEventByEventId({ idEvento }), (event) => !event),
      ...toldByScreen,
    },
  );

export const cancelReservation = (booking: { idEvento: Id; fechaFin: string; idAlmacen?: number }) =>
  saveOnServer(
    'almacenesYRecursos_gestionarPrestamoRecurso',
    { ...booking, cancelacion: true },
    {
      store: () => refreshEvent(booking),
      repeatable: true,
      lookUp: found(getEventByEventId(booking), (event) => !!event?.permisos && !event.permisos.puedeCancelar),
      ...toldByScreen,
    },
  );

export type ReportFilters = { soloAceptados?: boolean; idPersonaCreador?: number };

/** The spreadsheet is announced on the socket when it is ready. */
export const getCalendarEventsReport = ({
  idsCalendariosNoSeleccionados: left = [],
  ...request
}: MonthWindow & ReportFilters & { idsCalendariosNoSeleccionados?: string[] }) =>
  saveOnServer(
    'calendar_listEvents',
    { xlsx: 1, ...request, ...(left.length > 0 && { idsCalendariosNoSeleccionados: left.join(',') }) },
    { meantAnew: true },
  );

export const receivedAlarmEvent = (alarm: { responseParams: string }) => callServer('alarmas_alarmaRecibida', alarm);
