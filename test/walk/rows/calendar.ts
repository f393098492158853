/*
 * Opens the calendar routes, most of them with parameters written in place. Event rows find their
 * event by title in the sandbox's world, ask the server for it by id, and reshape the answer into
 * the mapped form that the route takes. The lookup runs only when a row is opened, so it reads the
 * world as it is then.
 */
import type { EventsByCalendars, MappedCalendarEvent } from '@/features/calendar/records';
import type { NetRecord } from '@/features/nets/records';
import { allEvents } from '../../../sandbox/features/calendar/model';
import { demoNets } from '../../../sandbox/features/nets/demoNets';
import type { Rows, Scene } from '../row';
import { activityOf } from './activities';

const eventCalled = (title: string) => async (scene: Scene) => {
  // Titles stand in for ids here; if two events share one, the first in the map's order is taken.
  const idEvento = [...allEvents(scene.sandbox.world).values()].find(({ titulo }) => titulo === title)?.id;
  const answer = await scene.ask<{ eventosPorCalendario: EventsByCalendars }>('calendar_listEvents', { idEvento });
  // The answer groups events by calendar, so one event is the first of the first group.
  const record = Object.values(answer.eventosPorCalendario)[0]?.eventos?.[0];
  if (!record) throw new Error(`No event is called ${title}`);
  // By hand, since the browser tests cannot load the app's code.
  const alarms = Object.values(record.avisos ?? {});
  // The spread comes first so that the fields named after it win. `key`, `isAllDay` and `duration`
  // are constants, the same whatever the record's start and end.
  const event: MappedCalendarEvent = {
    ...record,
    id: record.idEvento,
    key: '',
    idCalendar: record.idCalendario,
    color: record.colorCalendario,
    startDateObj: record.fechaInicioObj,
    endDateObj: record.fechaFinObj,
    isAllDay: false,
    duration: { days: 1, str: 'una hora' },
    repeat: record.repeticion,
    text: title,
    description: record.descripcion,
    location: record.ubicacion?.ubicacion,
    alarms,
    hasAlarms: alarms.length > 0,
  };
  return { event };
};

export const calendar = {
  calendar: {},
  calendarEvent: [
    { params: eventCalled('Revisión de la semana') },
    { variant: 'series', params: eventCalled('Reunión de equipo') },
    { variant: 'booking', params: eventCalled('Sala Almendro') },
  ],
  newCalendarEvent: [
    { params: () => ({ idTypeCalendar: 1 }) },
    { variant: 'edit', params: eventCalled('Reunión de equipo') },
  ],
  newCalendar: [
    {},
    { variant: 'edit', params: () => ({ calendar: { id: 1_000_014, name: 'Familia', color: '#dc143c' } }) },
  ],
  editCalendarGroups: [
    {},
    {
      variant: 'groups',
      params: async ({ ask }) => ({
        net: (await ask<NetRecord[]>('redes_getRedesDeIdsRedes', { idsRedes: demoNets.lake }))[0],
      }),
    },
  ],
  calendarEventsActivity: { params: async (scene) => ({ activity: await activityOf(scene, 'sixty') }) },
  calendarReportForm: { params: () => ({ selectedCalendars: {} }) },
  calendarReports: {
    // `createdAt` is a number because a Date would come back from JSON as a string.
    params: () => ({
      reports: [{ idPeticionInforme: 'informe-1', nextCall: 'calendar_descargarInforme', createdAt: Date.now() }],
    }),
  },
  importEventFormFile: {},
} satisfies Rows;
