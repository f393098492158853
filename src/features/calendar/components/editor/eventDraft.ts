import { typeEntities } from '@/components/ui/EntitiesUtils';
import type { PersonRecord } from '@/core/records';
import { DAY_MS, HOUR_MS } from '@/core/utils/durations';
import { mergeLists } from '@/core/utils/mergeLists';
import { wallClockValue } from '@/core/utils/serverTime';
import type { ActivityRecord, CommentRecord } from '@/features/activities/records';
import type { EventOwner, EventParams } from '../../actions/events';
import type { MappedCalendarEvent, Place } from '../../records';
import { fromDeviceDate, hourText, readWall, serverText, startOfDay, type Wall } from '../../wallClock';

export type Guest = PersonRecord & { answer?: string; motivo?: string };

/** Actions, units and the frequency are held as keys: the catalogues only name them, and may come late. */
export type AlarmRow = { id: number; action?: string; unit?: string; quantity: number };

export interface EventDraft {
  title: string;
  description: string;
  location: string;
  /** The stored place that `location` names, until it is typed over. */
  place?: Place;
  start: Wall;
  /** Of an all-day event, its last day. */
  end: Wall;
  allDay: boolean;
  openEnd: boolean;
  frequency?: string;
  interval: number;
  /** Once it was chosen: see `untilOf`. */
  until?: Wall;
  busy: boolean;
  guests: Guest[];
  includeMyself: boolean;
  createMeeting: boolean;
  hasAlarms: boolean;
  alarms: AlarmRow[];
}

export type DraftProps = { draft: EventDraft; change: (changes: Partial<EventDraft>) => void };

export const repeats = ({ frequency }: EventDraft) => !!frequency && frequency !== 'NONE';

export function newDraft(currentDay: Date | undefined, now: Wall): EventDraft {
  const start = currentDay ? startOfDay(fromDeviceDate(new Date(currentDay))) + (now % DAY_MS) : now;
  return {
    title: '',
    description: '',
    location: '',
    start,
    end: start + HOUR_MS,
    allDay: false,
    openEnd: false,
    interval: 1,
    busy: false,
    guests: [],
    includeMyself: false,
    createMeeting: false,
    hasAlarms: false,
    alarms: [{ id: 0, quantity: 0 }],
  };
}

export function draftOf(event: MappedCalendarEvent, now: Wall): EventDraft {
  const { location, repeat, isAllDay } = event;
  const start = wallClockValue(event.startDateObj);
  const end = wallClockValue(event.endDateObj);
  const openEnd = !!event.fechaFinIndeterminada;
  return {
    ...newDraft(undefined, now),
    title: event.text ?? '',
    description: event.description ?? '',
    location: location?.ubicacion ?? '',
    place: Number(location?.latitud) ? location : undefined,
    start,
    end: openEnd ? start - (start % HOUR_MS) + HOUR_MS : isAllDay ? Math.max(start, end - DAY_MS) : end,
    allDay: isAllDay,
    openEnd,
    ...(repeat?.esRepeticion && {
      frequency: repeat.freq,
      interval: Number(repeat.unidad) || 1,
      until: readWall(repeat.finStr),
    }),
    busy: !!event.ocupado,
    guests: (event.invitados ?? []).map(({ persona, estado, motivo }) => ({ ...persona, answer: estado, motivo })),
    createMeeting: !!event.idReunion,
    ...(event.hasAlarms && {
      hasAlarms: true,
      alarms: event.alarms.map(({ accion, unidad, cantidad }, id) => ({
        id,
        action: accion,
        unit: unidad,
        quantity: Number(cantidad ?? 0),
      })),
    }),
  };
}

/** Fields that make sense only together. */
const UNITS: readonly (readonly (keyof EventDraft)[])[] = [
  ['start', 'end', 'allDay', 'openEnd', 'frequency', 'interval', 'until'],
  ['location', 'place'],
  ['hasAlarms', 'alarms'],
];

/** What the person has changed since the `first` draft, over the event as colleagues have left it `now`. */
export function draftOver(now: EventDraft, first: EventDraft, mine: EventDraft): EventDraft {
  const differs = (field: keyof EventDraft) => JSON.stringify(mine[field]) !== JSON.stringify(first[field]);
  const isMine = ([field]: [string, unknown]) =>
    (UNITS.find((unit) => unit.some((one) => one === field)) ?? [field as keyof EventDraft]).some(differs);
  return {
    ...now,
    ...Object.fromEntries(Object.entries(mine).filter(isMine)),
    guests: mergeLists(mine.guests, first.guests, now.guests, ({ idPersona }) => String(idPersona)),
  };
}

/**
 * The last day of a repetition, which is no earlier than its first. Until the person chooses one, it lies so far off that
 * the event comes back at any frequency.
 */
export const untilOf = ({ start, interval, until = yearsAfter(start, interval) }: EventDraft) => Math.max(start, until);

/** An end that would come before the start moves to it, and a series that would be over gets a new last day. */
export const datesFrom = ({ until = Infinity }: EventDraft, start: Wall, end: Wall): Partial<EventDraft> => ({
  start,
  end: Math.max(start, end),
  ...(until < startOfDay(start) && { until: undefined }),
});

function yearsAfter(wall: Wall, years: number) {
  const time = new Date(wall);
  return time.setUTCFullYear(time.getUTCFullYear() + years);
}

export function eventParameters(draft: EventDraft, now: Wall): Omit<EventParams, 'idCalendario'> {
  const { start, end, openEnd, place } = draft;
  const day = (wall: Wall) => serverText(wall, 'DD/MM/YYYY');
  const alarms = draft.hasAlarms ? draft.alarms.filter(({ action, unit }) => action && unit) : [];
  return {
    titulo: draft.title,
    descripcion: draft.description ? draft.description.trim() : null,
    ubicacion: place?.ubicacion ?? (draft.location ? draft.location.trim() : null),
    latitud: place?.latitud,
    longitud: place?.longitud,
    fechaInicio: day(start),
    horaInicio: hourText(start),
    fechaFin: openEnd ? '31/12/2100' : day(end),
    horaFin: openEnd ? '23:59' : hourText(end),
    repeticionFreq: (repeats(draft) && draft.frequency) || null,
    repeticionUnidad: repeats(draft) ? draft.interval : 1,
    repeticionInicio: day(start),
    repeticionFin: day(openEnd ? yearsAfter(now, 5) : repeats(draft) ? untilOf(draft) : start),
    avisos: alarms.map(({ action, unit, quantity }) => `${action}:${unit}:${quantity}`).join(','),
    invitados: draft.guests.map(({ idPersona }) => idPersona).join(','),
    aceptarInvitacionPropia: draft.includeMyself,
    ocupado: Number(draft.busy),
    indefinido: Number(openEnd),
    fechaFinIndeterminada: openEnd,
    ...(draft.allDay && { diaCompleto: 1 }),
    ...(draft.createMeeting && { idReunion: 1 }),
  };
}

type InPost = { activity?: ActivityRecord; comment?: CommentRecord };

export function ownerOf({ activity, comment }: InPost, inGroup: boolean): EventOwner {
  return {
    idEntidad: comment ? typeEntities.comentario : typeEntities.actividad,
    id: comment ? `${activity?.idActividad}:${comment.idComentario}` : activity?.idActividad,
    ...(inGroup && { idRed: activity?.red?.idRed, idGrupo: activity?.grupo?.idGrupo }),
  };
}
