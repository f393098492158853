/*
 * Holds the scopes and tickets of a world and decides who may see and do what with them. Access is
 * built in layers: mayUse opens a scope to a person, maySee adds the ticket's own visibility, and
 * myTicket fetches a ticket through both. ticketRights then says what the person may do, without
 * checking visibility again, so callers fetch the ticket first. Managing a scope is separate from
 * supervising it: the first depends on gestor and organisation, the second on the scope's
 * supervisors.
 */
import type { Call } from '../../core/feature';
import { refuse } from '../../core/refusal';
import { defineState, type World } from '../../core/world';
import type { Person } from '../../directory/person';
import { personById } from '../../directory/persons';
import type { StoredFile } from '../files/storedFiles';

export type Asking = Pick<Call, 'world' | 'me' | 'origin'>;

export type Section = { idSeccion: number; nombre: string; resumen: string };

export type Scope = Record<'nombre' | 'descripcion' | 'resumen' | 'bgColor' | 'fgColor', string> & {
  /** Scopes and sections travel as nets and groups in uploads and tasks, so their ids have a range of their own. */
  idAmbito: number;
  idEntorno: number;
  /** Open to other organisations. */
  isPublic: boolean;
  ticketsArePublic: boolean;
  /**
   * A filed ticket keeps the nombre, while valor is the weight by which a new ticket names its
   * class.
   */
  gravedades: { nombre: string; valor: number }[];
  sections: Section[];
  supervisors: Set<number>;
  /**
   * Supervisors who want no notification of new tickets; other notices don't consult it.
   */
  muted: Set<number>;
  archived?: boolean;
};

/** `tipo` is 0 from a person, 1 from the platform and 2 from a supervisor. */
export type TicketComment = {
  id: number;
  idPersona: number;
  tipo: number;
  texto: string;
  forSupervisors?: string;
  fecha: number;
  files: StoredFile[];
};

export type Ticket = {
  idTicket: number;
  scope: Scope;
  /**
   * The same object as in scope.sections, so an edit made in place shows in the tickets already
   * filed.
   */
  section: Section;
  idPersona: number;
  titulo: string;
  texto: string;
  gravedad: string;
  fecha: number;
  happenedAt: number;
  idEstado: number;
  visibilidad: number;
  /** Filed by a supervisor for somebody who had reported another. */
  isDuplicate?: boolean;
  /**
   * Undefined while nobody has taken the ticket.
   */
  handler?: { idPersona: number; since: number };
  idTarea?: number;
  /**
   * Others who reported the same problem. The author is not among them and is added when votes are
   * counted.
   */
  voters: Set<number>;
  hasNewsFor: Set<number>;
  comments: TicketComment[];
  files: StoredFile[];
};

export const [PUBLIC, PRIVATE, SPAM] = [0, 1, 2];
/**
 * Stands for the author of automatic notes. It has no person behind it, so it must not be looked
 * up in the directory.
 */
export const PLATFORM = -1;

export const allScopes = defineState((): Scope[] => []);
export const allTickets = defineState(() => new Map<number, Ticket>());

/**
 * An archived scope is refused just like an unknown one.
 */
export const scopeById = (world: World, idAmbito: number) =>
  allScopes(world).find((scope) => scope.idAmbito === idAmbito && !scope.archived) ?? refuse('No existe el ámbito');

export const mayUse = (scope: Scope, person: Person) =>
  !scope.archived && (scope.isPublic || scope.idEntorno === person.idEntorno);

export const manages = (scope: Scope, person: Person) => person.gestor && scope.idEntorno === person.idEntorno;

/**
 * Being involved overrides a private or spam visibility but not the scope: a voter from another
 * organisation loses sight of the ticket once the scope is no longer public, and an archived scope
 * hides its tickets from everybody.
 */
export function maySee({ scope, idPersona, visibilidad, voters }: Ticket, person: Person) {
  const isInvolved =
    idPersona === person.idPersona || voters.has(person.idPersona) || scope.supervisors.has(person.idPersona);
  return mayUse(scope, person) && (isInvolved || visibilidad === PUBLIC);
}

/**
 * A hidden ticket gives the same 404 as a missing one, so the answer doesn't reveal that it
 * exists.
 */
export function myTicket({ world, me }: Asking, idTicket: number) {
  const ticket = allTickets(world).get(idTicket);
  return ticket && maySee(ticket, me) ? ticket : refuse('No existe el ticket', { http: 404 });
}

/**
 * The set keeps a person once, even if they are both author and supervisor, so nobody is told
 * twice.
 */
export const involvedIn = ({ idPersona, voters, scope }: Ticket) =>
  new Set([idPersona, ...voters, ...scope.supervisors]);

export const readersAmong = (world: World, ticket: Ticket, ids: Iterable<number>) =>
  [...ids].filter((id) => maySee(ticket, personById(world, id)));

/**
 * Only the handler may let go of a ticket, and not once a task hangs on it. The numbers 0, 1 and 2
 * in the last three names are PUBLIC, PRIVATE and SPAM; the visibility the ticket already has is
 * not offered.
 */
export function ticketRights({ scope, handler, idTarea, visibilidad }: Ticket, me: Person) {
  const supervises = scope.supervisors.has(me.idPersona);
  return {
    puedoComentar: !me.soloLectura,
    puedoSupervisar: supervises,
    puedoAsignar: supervises && !handler,
    puedoDesasignar: handler?.idPersona === me.idPersona && !idTarea,
    puedeCambiarVisibilidad0: supervises && visibilidad !== PUBLIC,
    puedeCambiarVisibilidad1: supervises && visibilidad !== PRIVATE,
    puedeCambiarVisibilidad2: supervises && visibilidad !== SPAM,
  };
}
