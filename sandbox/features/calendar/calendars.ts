/*
 * Serves the calendar list: reading it, adding, renaming, deleting, showing and hiding, plus the
 * fixed catalogues of the event form. Changes to a calendar go through ownedBy, while showing and
 * hiding need only the right to read, because they touch the caller's entry in hiddenBy. Deleting
 * also removes the calendar's events from the shared event map.
 */
import { type Call, type Feature, method } from '../../core/feature';
import { int, text } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { myGroup } from '../nets/access';
import { calendarRecord, mayRead, myCalendars } from './agenda';
import { PLACES, seedAgendas } from './demoAgendas';
import { addCalendar, allCalendars, allEvents, CALENDAR_TYPES, calendarById, groupCalendar } from './model';

/**
 * Turns names into records keyed by their code, with the written order as `orden`: DIARIO, second
 * in its list, gets 1.
 */
const catalogue = (names: Record<string, string>) =>
  method({}, () =>
    Object.fromEntries(Object.entries(names).map(([key, nombre], orden) => [key, { key, nombre, orden }])),
  );

/**
 * Being able to read a calendar isn't enough here; it must be the caller's own.
 */
function ownedBy({ world, me }: Call, idCalendario: number) {
  const calendar = calendarById(world, idCalendario);
  demand(calendar.idPersona === me.idPersona);
  return calendar;
}

/**
 * Refuses a name of only spaces. It returns just these two fields, so that Object.assign in
 * calendar_updateCalendar can't copy other parameters onto the calendar.
 */
function checked({ nombre, color }: { nombre: string; color: string }) {
  if (!nombre.trim()) refuse('El calendario necesita un nombre');
  return { nombre, color };
}

/**
 * Hiding changes the view of one person: the calendar and its events stay as they are for
 * everybody else.
 */
const setShown = (shown: boolean) =>
  method({ idCalendario: int }, (call, { idCalendario }) => {
    const calendar = calendarById(call.world, idCalendario);
    demand(mayRead(call, calendar));
    calendar.hiddenBy[shown ? 'delete' : 'add'](call.me.idPersona);
    return { idCalendario };
  });

export const calendars: Feature = {
  seed: seedAgendas,
  methods: {
    calendar_listOwnCalendars: method({}, (call) => ({
      CalendariosPorId: Object.fromEntries(
        myCalendars(call).map((one) => [one.idCalendario, calendarRecord(call, one)]),
      ),
    })),

    calendar_listCalendarRedGrupo: method({ idRed: int, idGrupo: int }, (call, { idRed, idGrupo }) => {
      // Called for its check alone: it must come first, because the lines below already change the
      // calendar.
      myGroup(call, idRed, idGrupo);
      const calendar = groupCalendar(call.world, idRed, idGrupo);
      // Asking for a group's calendar also starts following it and shows it again if it was
      // hidden, so it appears in myCalendars from then on.
      calendar.followers.add(call.me.idPersona);
      calendar.hiddenBy.delete(call.me.idPersona);
      // This answer is flat: the nested red and grupo of calendarRecord are blanked and their bare
      // ids put in their place.
      const flat = { ...calendarRecord(call, calendar), red: undefined, grupo: undefined, idRed, idGrupo };
      return { CalendariosPorId: { [calendar.idCalendario]: flat } };
    }),

    calendar_addCalendar: method({ nombre: text, color: text }, ({ world, me }, look) => {
      demand(!me.soloLectura);
      const fields = { idPersona: me.idPersona, type: CALENDAR_TYPES.personal, removable: true, ...checked(look) };
      // The large base keeps new ids away from the demo calendars, which are numbered from
      // 1,000,000: a newId of 25 becomes 10000025.
      return {
        idCalendario: String(addCalendar(world, { ...fields, idCalendario: 10_000_000 + world.newId() }).idCalendario),
      };
    }),

    calendar_updateCalendar: method({ idCalendario: int, nombre: text, color: text }, (call, params) => {
      Object.assign(ownedBy(call, params.idCalendario), checked(params));
      return { idCalendario: params.idCalendario };
    }),

    calendar_delCalendar: method({ idCalendario: int }, (call, { idCalendario }) => {
      demand(ownedBy(call, idCalendario).removable);
      const events = allEvents(call.world);
      // The events go together with the calendar, since eventRecord and eventsOfPost look up an
      // event's calendar by its id. A Map may lose the current entry while it is being iterated.
      for (const event of events.values()) if (event.idCalendario === idCalendario) events.delete(event.id);
      allCalendars(call.world).delete(idCalendario);
      return { idCalendario };
    }),

    calendar_mostrarCalendario: setShown(true),
    calendar_ocultarCalendario: setShown(false),

    calendar_getFreqs: catalogue({
      NONE: 'Ninguna',
      DIARIO: 'Diariamente',
      SEMANAL: 'Semanalmente',
      MENSUAL: 'Mensualmente',
      ANUAL: 'Anualmente',
    }),
    calendar_getActions: catalogue({ DISPLAY: 'Aviso', EMAIL: 'Email', TELEFONO: 'teléfono' }),
    calendar_getUnidades: catalogue({ M: 'minutos', H: 'horas', D: 'días', W: 'semanas', F: 'fecha fija' }),
    calendar_listLocations: method({}, () => ({ arrayUbicaciones: Object.values(PLACES) })),
  },
};
