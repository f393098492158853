/*
 * Reads and changes calendars on the server and turns the outcome into actions of the calendars
 * slice. The person's own list is the base of it: adding a calendar waits for that list, and
 * adding and deleting look for their change in it through `lookUp`. A group's calendars are
 * fetched by net and group and get their place filled in before they are stored. The catalogues
 * for the event editor share one way of reading, sorting and storing.
 */
import type { Action } from '@/core/store/store';
import type { Id } from '@/core/utils/sameId';
import { t } from '@/i18n';
import { callServer, saveOnServer } from '@/service/callServer';
import { hasReason } from '@/service/errors/errorTexts';
import { found, holds, newSince } from '@/service/found';
import { shareRunning } from '@/service/shareRunning';
import { afterReading } from '@/service/soon';
import { CALENDAR_CHANGES, calendarsSlice } from '../calendarsSlice';
import type { CalendarRecord, CalendarsById, CatalogueEntry, CatalogueRecord, Place } from '../records';

const { actions } = calendarsSlice;

/** The screen tells these failures in words of its own. */
export const toldByScreen = { quiet: hasReason, tellsEveryFailure: false };

type Calendars = { CalendariosPorId?: CalendarsById };

/** No push tells of a calendar that was deleted on another device. */
const deletedElsewhere = (held: CalendarsById | null, own: CalendarsById) =>
  Object.entries(held ?? {}).flatMap(([idCalendario, { isOwn, permisos }]) =>
    isOwn && permisos?.puedeEliminar && !own[idCalendario] ? actions.CALENDARS_DELETE_CALENDAR({ idCalendario }) : [],
  );

export const getOwnCalendars = (told: Partial<typeof toldByScreen> = {}) =>
  callServer<Calendars | undefined>(
    'calendar_listOwnCalendars',
    {},
    {
      ...told,
      // The deletions stand before the new list. An answer without `CalendariosPorId` deletes
      // nothing, because it doesn't tell which calendars exist, while an empty list removes each
      // held calendar that is the person's own and may be deleted.
      store(data, { calendars }) {
        const own = data?.CalendariosPorId;
        return [
          ...(own ? deletedElsewhere(calendars.calendars, own) : []),
          actions.CALENDARS_GET_SUCCESS({ calendars: own ?? {} }),
        ];
      },
      keepPushed: CALENDAR_CHANGES,
    },
  );

/** A group's calendar comes named "net > group", with flat ids. */
function withPlace(calendar: CalendarRecord): CalendarRecord {
  // "Lake > Rowing" gives the net "Lake" and the group "Rowing". Without the separator the whole
  // name is the net's and the group's name stays undefined.
  const [net, group] = (calendar.nombre ?? '').split(' > ');
  // The defaults apply only where the record has no `red` or `grupo`, so nested ones from the
  // server win.
  const { red = { idRed: calendar.idRed, nombre: net }, grupo = { idGrupo: calendar.idGrupo, nombre: group } } =
    calendar;
  return { ...calendar, red, grupo };
}

export const getCalendarsByNetAndGroup = (place: { idRed: number; idGrupo: number }) =>
  saveOnServer('calendar_listCalendarRedGrupo', place, {
    // `store` gets what this returns, so the stored calendars have the `red` and `grupo` by which
    // a group's calendars are found later.
    pick: (data?: Calendars) =>
      Object.fromEntries(Object.entries(data?.CalendariosPorId ?? {}).map(([id, one]) => [id, withPlace(one)])),
    store: (calendars) => actions.CALENDARS_GET_SUCCESS({ calendars }),
    repeatable: true,
  });

type Look = { nombre: string; color: string };

/** Events bring some calendars too, so the whole list is read first. */
export const addCalendar = (look: Look) =>
  afterReading(
    () => false,
    getOwnCalendars(),
    saveOnServer<{ idCalendario?: Id } | undefined>('calendar_addCalendar', look, {
      // With an id in the answer, the calendar is put together from the look that was sent.
      // Without one, the whole list is read again.
      store: (data) =>
        data?.idCalendario
          ? actions.CALENDARS_ADD_CALENDAR({ ...look, idCalendario: data.idCalendario })
          : getOwnCalendars(),
      lookUp: found(getOwnCalendars(), (data, { before }) =>
        newSince(
          before.calendars.calendars && Object.values(before.calendars.calendars),
          Object.values(data?.CalendariosPorId ?? {}),
          'idCalendario',
        ).find((calendar) => holds(calendar, look)),
      ),
      ...toldByScreen,
    }),
  );

/**
 * The reducer gets just the id, name and colour that were sent, and has to leave the calendar's
 * other fields, such as its type, as they are.
 */
export const editCalendar = (calendar: Look & { idCalendario: Id }) =>
  saveOnServer('calendar_updateCalendar', calendar, {
    store: () => actions.CALENDARS_EDIT_CALENDAR(calendar),
    repeatable: true,
    ...toldByScreen,
  });

/**
 * The lookup counts the calendar as deleted only when a list came and lacks its id. An answer
 * without a list proves nothing.
 */
export const deleteCalendar = (calendar: { idCalendario: Id }) =>
  saveOnServer('calendar_delCalendar', calendar, {
    store: () => actions.CALENDARS_DELETE_CALENDAR(calendar),
    repeatable: true,
    lookUp: found(
      getOwnCalendars(),
      (data) => !!data?.CalendariosPorId && !data.CalendariosPorId[calendar.idCalendario],
    ),
    ...toldByScreen,
  });

/**
 * The wanted state picks the method, so sending the same request twice ends in the same state as
 * sending it once.
 */
export const toggleShowCalendar = ({ idCalendario, show }: { idCalendario: Id; show: boolean }) =>
  saveOnServer(
    show ? 'calendar_mostrarCalendario' : 'calendar_ocultarCalendario',
    { idCalendario },
    {
      store: () => actions.CALENDARS_TOGGLE_SHOW_CALENDAR_SUCCESS({ idCalendar: idCalendario, show }),
      repeatable: true,
    },
  );

function catalogue(method: string, store: (entries: CatalogueEntry[]) => Action) {
  // Number() gives a numeric order, which the frequencies below compare with 0 by ===. A missing
  // name becomes empty text.
  const pick = (data?: CatalogueRecord) =>
    Object.values(data ?? {})
      .map(({ key, nombre = '', orden }) => ({ id: key, name: nombre, order: Number(orden) }))
      .sort((a, b) => a.order - b.order);
  // The thunk is made once per catalogue, when the module loads, and each call hands out that same
  // one. This lets screens that ask at the same time share a request; a thunk made per call would
  // be a reading of its own.
  const read = shareRunning(callServer(method, {}, { pick, store }));
  return () => read;
}

/**
 * The entry with order 0 shows the app's own translated text instead of the server's name.
 */
export const getFrequencyCalendar = catalogue('calendar_getFreqs', (entries) =>
  actions.CALENDARS_GET_FREQUENCY_SUCCESS(
    entries.map((one) => (one.order === 0 ? { ...one, name: t('MSG_no') } : one)),
  ),
);
export const getNotificationsActionsCalendar = catalogue('calendar_getActions', actions.CALENDARS_GET_ACTIONS_SUCCESS);
export const getNotificationsUnitsCalendar = catalogue('calendar_getUnidades', actions.CALENDARS_GET_UNITS_SUCCESS);

export const getLocationsCalendar = () =>
  callServer(
    'calendar_listLocations',
    {},
    {
      pick: (data?: { arrayUbicaciones?: Place[] }) => data?.arrayUbicaciones ?? [],
      store: actions.CALENDARS_GET_LOCATIONS_SUCCESS,
    },
  );

export const { CALENDARS_LOCAL_PREFERENCES: saveCalendarLocalPreferences, CALENDARS_RESET_REPORT: resetReport } =
  actions;
