/*
 * Works out the next state of the tickets and scopes held in the store. Cases that alter one held
 * ticket or one environment's scopes go through changeTicket and changeScopes, which return the
 * same state when their target isn't held. The two tables of cases stand apart from the slice, so
 * they can be spread into it and also give the exported lists of types. Whole readings of scopes
 * and pages of tickets have their own cases in the slice itself.
 */
import { type Cases, defineSlice, typesOf } from '@/core/store/defineSlice';
import { overHeld } from '@/core/utils/overHeld';
import { type Id, sameId } from '@/core/utils/sameId';
import type { EnvironmentRecord, IncidenceRecord, IncidenceScopeRecord } from './records';

export interface IncidencesState {
  /**
   * Keyed by idTicket. Number-like keys enumerate in ascending order, so the order of a list can't
   * be read from here.
   */
  incidences: Record<string, IncidenceRecord>;
  /** By environment; null until they have been read. */
  scopes: Record<string, IncidenceScopeRecord[]> | null;
  /** The person's own first. */
  environments: EnvironmentRecord[];
  /** A ticket has been filed since the last first page. */
  hasNewContent: boolean;
}

export type ScopesRecord = {
  arrayAmbitos?: IncidenceScopeRecord[];
  arrayEntornos?: EnvironmentRecord[];
  ambitosPorEntorno?: Record<string, IncidenceScopeRecord[]>;
};

const initial: IncidencesState = { incidences: {}, scopes: null, environments: [], hasNewContent: false };

type Change = (ticket: IncidenceRecord) => Partial<IncidenceRecord>;

/**
 * The merge is shallow, so a change to a nested object such as `contadores` must spread the old
 * one itself. News of a ticket that isn't held returns the same state instead of adding a record
 * with a few fields.
 */
function changeTicket(state: IncidencesState, idTicket: Id | undefined, change: Change) {
  const ticket = state.incidences[String(idTicket)];
  return ticket ? { incidences: { ...state.incidences, [ticket.idTicket]: { ...ticket, ...change(ticket) } } } : state;
}

/**
 * Covers both scopes that were never read (null) and an environment without a list: either way
 * nothing is created.
 */
function changeScopes(
  state: IncidencesState,
  idEntorno: Id | undefined,
  change: (scopes: IncidenceScopeRecord[]) => IncidenceScopeRecord[],
) {
  const scopes = state.scopes?.[String(idEntorno)];
  return scopes ? { scopes: { ...state.scopes, [String(idEntorno)]: change(scopes) } } : state;
}

type ScopeNews = { scope?: IncidenceScopeRecord; idEntorno?: Id };

/**
 * An explicit idEntorno wins over the scope's own. A scope missing from the list isn't added,
 * because map can only replace.
 */
const replaceScope = (state: IncidencesState, { scope, idEntorno = scope?.entorno?.idEntorno }: ScopeNews) =>
  scope
    ? changeScopes(state, idEntorno, (scopes) => scopes.map((own) => (own.idAmbito === scope.idAmbito ? scope : own)))
    : state;

/** What only a full reading brings: a list's entry must not take it from an open ticket. */
const ONLY_IN_FULL = ['_completo', 'comentarios', 'ficheros', 'personasHanVotado', 'tareas'] as const;

const ticketChanges = {
  // Replaces the record whole, with no merge, so a field missing from the new reading disappears.
  INCIDENCES_GET_INCIDENCE_BY_ID: (state, { incidence }: { incidence: IncidenceRecord }) => ({
    incidences: { ...state.incidences, [incidence.idTicket]: incidence },
  }),
  // numVotos is a total, not a difference, so the same news twice does no harm. A colleague's vote
  // that brings the total to 5 sets the counter to 5 and leaves heVotado as it was.
  INCIDENCES_ADD_REMOVE_VOTE_INCIDENCE_SOCKET: (
    state,
    { idTicket, numVotos, addVote, isMine }: { idTicket: Id; numVotos: number; addVote: boolean; isMine: boolean },
  ) =>
    changeTicket(state, idTicket, ({ contadores, heVotado }) => ({
      contadores: { ...contadores, numVotos },
      heVotado: isMine ? addVote : heVotado,
    })),
  INCIDENCES_UPDATE_NOVELTY_INCIDENCE_SOCKET: (
    state,
    { idTicket, tieneNovedades }: { idTicket: Id; tieneNovedades: boolean },
  ) => changeTicket(state, idTicket, () => ({ tieneNovedades })),
  INCIDENCES_CLONED_INCIDENCE_SUCCESS: (state, { idTicket, idPersonaClonar }: { idTicket: Id; idPersonaClonar: Id }) =>
    changeTicket(state, idTicket, ({ personasHanVotado }) => ({
      personasHanVotado: personasHanVotado?.filter(({ idPersona }) => !sameId(idPersona, idPersonaClonar)),
    })),
} satisfies Cases<typeof initial>;

const scopeChanges = {
  INCIDENCES_GET_SCOPE_BY_ID: replaceScope,
  INCIDENCES_UPDATE_SCOPE: replaceScope,
  // Filtering first means a scope that arrives twice is held once, at the end.
  INCIDENCES_ADD_SCOPE: (state, { scope }: ScopeNews) =>
    scope
      ? changeScopes(state, scope.entorno?.idEntorno, (scopes) => [
          ...scopes.filter((own) => own.idAmbito !== scope.idAmbito),
          scope,
        ])
      : state,
  INCIDENCES_ARCHIVE_SCOPE: (state, { idAmbito, idEntornoAmbito }: { idAmbito: Id; idEntornoAmbito?: Id }) =>
    changeScopes(state, idEntornoAmbito, (scopes) => scopes.filter((scope) => !sameId(scope.idAmbito, idAmbito))),
} satisfies Cases<typeof initial>;

export const incidencesSlice = defineSlice(initial, 'INCIDENCES_RESET', {
  ...scopeChanges,
  ...ticketChanges,
  // The own environment's list is spread last, so it wins over an entry with the same id in
  // ambitosPorEntorno. With own id 3, key 3 holds arrayAmbitos, or an empty list without it.
  INCIDENCES_GET_SCOPES: (
    _,
    { userEnvironment: own, ...read }: ScopesRecord & { userEnvironment?: EnvironmentRecord },
  ) => ({
    environments: [...(own ? [own] : []), ...(read.arrayEntornos ?? [])],
    scopes: { ...read.ambitosPorEntorno, ...(own && { [String(own.idEntorno)]: read.arrayAmbitos ?? [] }) },
  }),

  // A page adds to the tickets held and removes none. Only a first page clears hasNewContent; a
  // later page leaves the mark standing.
  INCIDENCES_GET_INCIDENCES: (state, { incidences, isFirst }: { incidences: IncidenceRecord[]; isFirst: boolean }) => ({
    incidences: {
      ...state.incidences,
      ...Object.fromEntries(
        incidences.map((entry) => [entry.idTicket, overHeld(state.incidences[entry.idTicket], entry, ONLY_IN_FULL)]),
      ),
    },
    hasNewContent: state.hasNewContent && !isFirst,
  }),
  INCIDENCES_NEW_INCIDENCE: () => ({ hasNewContent: true }),
});

export const TICKET_CHANGES = typesOf(ticketChanges);

export const SCOPE_CHANGES = typesOf(scopeChanges);
