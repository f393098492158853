import type { Flag, PersonRecord } from '@/core/records';
import type { Id } from '@/core/utils/sameId';
import type { WallClock } from '@/core/utils/serverTime';

export interface CalendarRecord {
  /** "Invitaciones" for the pseudo calendar of other people's events. */
  idCalendario?: Id;
  nombre?: string;
  color?: string;
  oculto?: Flag;
  permisos?: { puedeEditar?: Flag; puedeEliminar?: Flag };
  tipoCalendario?: { idTipoCalendario?: number; nombre?: string };
  red?: { idRed?: number; nombre?: string; tipoRed?: { idTipoRed?: number }; unidireccionalidad?: Flag };
  grupo?: { idGrupo?: number; nombre?: string; numIdentidadesGrupo?: number; numIdentidadesPersona?: number };
  /** In place of `red` and `grupo`, when one group's calendars are asked for. */
  idRed?: number;
  idGrupo?: number;
  // Added by the client.
  isOwn?: boolean;
  isReservation?: boolean;
  isVisiting?: boolean;
}

export type CalendarsById = Record<string, CalendarRecord>;

export type EventsByCalendars = Record<string, CalendarRecord & { eventos?: CalendarEventRecord[] }>;

export type Place = { ubicacion?: string; latitud?: number; longitud?: number };
type Repetition = { esRepeticion?: Flag; freq?: string; unidad?: number; finStr?: string };
export type Alarm = { accion?: string; unidad?: string; cantidad?: number };

/** `idPersona` is -1 for somebody who was invited by e-mail address. */
export type Invitation = { persona?: PersonRecord; estado?: string; motivo?: string };

/** What an event keeps under the same name when it is mapped. */
interface EventDetails {
  idEvento: string;
  idPadre?: Id;
  permisos?: { puedeEditar?: Flag; puedeEliminar?: Flag; puedeCancelar?: Flag; puedeEditarDescripcion?: Flag };
  ocupado?: Flag;
  /** The activity, comment or task that the event belongs to. */
  QuelvaData?: { idEntidad?: number; id?: Id };
  invitados?: Invitation[];
  estasInvitado?: { estado?: string };
  timezone?: string;
  fechaInicioStr?: string;
  fechaFinStr?: string;
  persona?: PersonRecord;
  fechaCreacion?: string | number;
  fechaFinIndeterminada?: Flag;
  esRecurso?: Flag;
  estadoPrestamo?: { idEstado?: number };
  idReunion?: Id;
  idEstadoTarea?: number;
}

export interface CalendarEventRecord extends EventDetails {
  /** "-1" for another person's event. */
  idCalendario: Id;
  titulo?: string;
  descripcion?: string;
  ubicacion?: { ubicacion?: Place };
  /** Instants, as ISO text or milliseconds. */
  fechaInicio?: string | number;
  fechaFin?: string | number;
  fechaInicioObj: WallClock;
  fechaFinObj: WallClock;
  diaCompleto?: Flag;
  repeticion?: Repetition;
  avisos?: Alarm[] | Record<string, Alarm>;
  color?: string;
  colorCalendario?: string;
}

/** The form in which screens read an event. */
export interface MappedCalendarEvent extends EventDetails {
  id: string;
  /** The day of its start, "YYYY-MM-DD". */
  key: string;
  idCalendar: Id;
  duration: { days: number; str: string };
  startDateObj: WallClock;
  endDateObj: WallClock;
  isAllDay: boolean;
  text?: string;
  description?: string;
  location?: Place;
  repeat?: Repetition;
  hasAlarms: boolean;
  alarms: Alarm[];
  color?: string;
}

export type CatalogueRecord = Record<string, { key: string; nombre?: string; orden?: number }>;
export type CatalogueEntry = { id: string; name: string; order: number };

/** A spreadsheet of events that is ready at the path `nextCall`. */
export type CalendarReportRecord = { idPeticionInforme: string; nextCall: string; createdAt: number };

export type CalendarSelection = Record<string, { selected?: boolean } | undefined>;
