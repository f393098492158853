import { formatServerTime, instantOf, wallClockAt, wallClockValue } from '../../../src/core/utils/serverTime';
import { DAY } from '../../core/clock';
import { refuse } from '../../core/refusal';
import { defineState, type World } from '../../core/world';
import { groupById, groupMembers } from '../nets/access';

/** What a clock on a wall shows, written as if it were universal time. */
export type Wall = number;

export const wallOf = (instant: number, zone: string): Wall => wallClockValue(wallClockAt(instant, zone));
export const partsOf = (wall: Wall) => wallClockAt(wall, 'UTC');
export const instantAt = (wall: Wall, zone: string) => instantOf(partsOf(wall), zone);
export const wallText = (wall: Wall) => formatServerTime(partsOf(wall), 'DD/MM/YYYY HH:mm');
export const dayOf = (wall: Wall) => Math.floor(wall / DAY) * DAY;

export const FOREVER: Wall = Date.UTC(9999, 11, 31);
export const CALENDAR_TYPES = { personal: 1, tasks: 2, activities: 3 } as const;
export const BY_EMAIL = -1;

/** It is one person's, or one group's. */
export type Calendar = {
  idCalendario: number;
  type: number;
  nombre: string;
  color: string;
  idPersona?: number;
  place?: { idRed: number; idGrupo: number };
  /** Those who have asked for a group's calendar, and so have it in their list. */
  followers: Set<number>;
  hiddenBy: Set<number>;
  removable?: boolean;
};

export type Guest = {
  idPersona: number;
  email?: string;
  estado: 'PENDIENTE' | 'ACEPTADO' | 'RECHAZADO';
  motivo?: string;
};
export type Place = { ubicacion: string; latitud?: number; longitud?: number };

const eventDefaults = () => ({
  descripcion: '',
  place: { ubicacion: '' } as Place,
  timezone: 'Europe/Madrid',
  diaCompleto: false,
  indefinido: false,
  ocupado: false,
  /** `skipped` holds the occurrences, counted from 0, that were deleted or changed alone. */
  repeat: undefined as { freq: string; unidad: number; until: Wall; skipped: Set<number> } | undefined,
  avisos: [] as { accion: string; unidad: string; cantidad: number }[],
  guests: [] as Guest[],
  /** The activity, comment or task that it belongs to. */
  QuelvaData: undefined as { idEntidad: number; id: string } | undefined,
  idReunion: undefined as number | undefined,
  idEstadoTarea: undefined as number | undefined,
  /** Only a resource's booking has one. */
  idEstadoPrestamo: undefined as number | undefined,
  color: undefined as string | undefined,
  /** Its identity in the file that it was imported from. */
  uid: undefined as string | undefined,
});

type Essentials = { idCalendario: number; idPersona: number; titulo: string; start: Wall; end: Wall };
export type Event = Essentials & ReturnType<typeof eventDefaults> & { id: number; createdAt: number };

export const allEvents = defineState(() => new Map<number, Event>());
export const allCalendars = defineState(() => new Map<number, Calendar>());

export function addEvent(world: World, fields: Essentials & Partial<Event>): Event {
  const event = { ...eventDefaults(), createdAt: world.clock.now(), ...fields, id: world.newId() };
  allEvents(world).set(event.id, event);
  return event;
}

export function addCalendar(world: World, fields: Omit<Calendar, 'followers' | 'hiddenBy'>): Calendar {
  const calendar = allCalendars(world).get(fields.idCalendario) ?? {
    followers: new Set(),
    hiddenBy: new Set(),
    ...fields,
  };
  allCalendars(world).set(calendar.idCalendario, calendar);
  return calendar;
}

const OWN = {
  personal: ['Personal', '#1479bb'],
  tasks: ['Tareas', '#8acc47'],
  activities: ['Actividades', '#9f79ee'],
} as const;

/** Made when it is first needed: an organisation may have thousands of persons. */
export function ownCalendar(world: World, idPersona: number, kind: keyof typeof OWN = 'personal') {
  const [nombre, color] = OWN[kind];
  const type = CALENDAR_TYPES[kind];
  return addCalendar(world, { idCalendario: 1_000_000 + idPersona * 10 + type, idPersona, type, nombre, color });
}

export function groupCalendar(world: World, idRed: number, idGrupo: number) {
  const { nombre } = groupById(world, idRed, idGrupo);
  const color = ['#ff8c00', '#20b2aa', '#c71585', '#6a5acd'][(idRed + idGrupo) % 4] ?? '';
  const idCalendario = 1_000_000_000 + idRed * 1000 + idGrupo;
  return addCalendar(world, { idCalendario, type: CALENDAR_TYPES.personal, nombre, color, place: { idRed, idGrupo } });
}

export const calendarById = (world: World, id: number) =>
  allCalendars(world).get(id) ?? refuse('No existe el calendario', { http: 404 });

export const readersOf = (world: World, { idPersona = 0, place }: Calendar) =>
  place ? groupMembers(world, groupById(world, place.idRed, place.idGrupo)) : [idPersona];

/** A single event, or one turn of a series. */
export type Occurrence = { event: Event; index: number; idEvento: string; start: Wall; end: Wall };

export function occurrence(event: Event, index = 0): Occurrence {
  const { repeat, id, start, end } = event;
  if (!repeat) return { event, index: 0, idEvento: String(id), start, end };
  const steps = index * repeat.unidad;
  const moved = new Date(start);
  if (repeat.freq === 'MENSUAL' || repeat.freq === 'ANUAL') {
    moved.setUTCMonth(moved.getUTCMonth() + steps * (repeat.freq === 'ANUAL' ? 12 : 1));
  } else moved.setUTCDate(moved.getUTCDate() + steps * (repeat.freq === 'SEMANAL' ? 7 : 1));
  return { event, index, idEvento: `${id}_${index}`, start: Number(moved), end: Number(moved) + end - start };
}

/** Those that touch the span, in the event's own zone. */
export function occurrencesOf(event: Event, from: Wall, until: Wall): Occurrence[] {
  const found: Occurrence[] = [];
  for (let index = 0; index === 0 || event.repeat; index++) {
    const one = occurrence(event, index);
    if (one.start >= until || (index > 0 && dayOf(one.start) > (event.repeat?.until ?? 0))) break;
    if (Math.max(one.start, one.end) >= from && !event.repeat?.skipped.has(index)) found.push(one);
  }
  return found;
}

export function firstOccurrence(event: Event) {
  let index = 0;
  while (event.repeat?.skipped.has(index)) index++;
  return occurrence(event, index);
}

/** By the id of an event, of a series or of one of its occurrences. */
export function findOccurrence(world: World, idEvento: string): Occurrence | undefined {
  const [id = 0, index] = idEvento.split('_').map(Number);
  const event = allEvents(world).get(id);
  if (!event) return undefined;
  const one = index === undefined ? firstOccurrence(event) : occurrence(event, index);
  const { repeat } = event;
  return repeat && (repeat.skipped.has(one.index) || (one.index > 0 && dayOf(one.start) > repeat.until))
    ? undefined
    : one;
}

/** An all-day event is the same days everywhere. */
export function inZone(one: Occurrence, zone: string): Occurrence {
  const { diaCompleto, timezone } = one.event;
  if (diaCompleto || timezone === zone) return one;
  const move = (wall: Wall) => wallOf(instantAt(wall, timezone), zone);
  return { ...one, start: move(one.start), end: move(one.end) };
}
