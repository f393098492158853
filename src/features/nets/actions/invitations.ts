/*
 * Builds the writes that invite people to nets and groups, suggest them, withdraw or answer such
 * requests, hand over a net and answer event invitations. Small factories turn the name of a
 * server method into a function that makes the action, so that methods of one kind share
 * parameters and checks. The checks on members read a matrix again and look for the persons
 * concerned; answers to suggestions also need the matrix stored before. For answers to invitations
 * and transfers the caller may supply the `lookUp`.
 */
import type { PersonRecord } from '@/core/records';
import type { Id } from '@/core/utils/sameId';
import { type LookUp, saveOnServer } from '@/service/callServer';
import { found } from '@/service/found';
import { asItCame } from '@/service/withoutNulls';
import type { NetMembersMatrixRecord, NetRecord, SuggestionRecord } from '../records';
import { getMembersMatrix, getSuggestMembersMatrix } from './members';

type Members<Suggested> = NetMembersMatrixRecord<Suggested>;

// The lists of these are texts of items such as "12:-1,15:3": see `InvitationsUtils`.
type Invited = { idRed: Id; personasInvitadas: string };
type Withdrawn = { idRed: Id; datosInvitaciones: string };
/**
 * The ids may be one or several joined by commas: `placesAsked` splits them, so "7,9" means two
 * suggestions.
 */
type Suggestions = { idRed: Id; idsSugerenciasInvitaciones: Id };

const invites = (method: string) => (params: Invited) => saveOnServer(method, params, { repeatable: true });

/** Whom nobody has invited any more, the server refuses to take out again. */
const withdraws = (method: string) => (params: Withdrawn) =>
  saveOnServer(method, params, {
    repeatable: true,
    lookUp: found(getMembersMatrix(params), (members) => {
      // One table for each group, keyed by person. The length is checked below because an empty
      // list would otherwise pass as proof that everybody is gone.
      const seats = Object.values(members?.matrix?.personasPorGrupo ?? {});
      // `parseInt` stops at the colon, so "12:-1,15:3" gives persons 12 and 15, and what follows
      // the colon plays no part.
      const persons = params.datosInvitaciones.split(',').map((item) => Number.parseInt(item, 10));
      return seats.length > 0 && !persons.some((idPersona) => seats.some((ofGroup) => ofGroup?.[idPersona]));
    }),
  });

export const sendInvitationToNet = invites('invitaciones_invitarARed');
export const sendInvitationToGroupNet = invites('invitaciones_invitarAGrupo');
export const deleteInvitationToNet = withdraws('invitaciones_eliminarInvitacionesARed');
export const deleteInvitationToNetGroup = withdraws('invitaciones_eliminarInvitacionesAGrupo');

/** Each item names a person and a group. */
export const suggestNetGroupsInvitation = (params: { idRed: Id; idsPersonasSugeridas: string }) =>
  saveOnServer('invitaciones_sugerirInvitacion', params, {
    lookUp: found(getSuggestMembersMatrix(params), (members) =>
      params.idsPersonasSugeridas.split(',').every((item) => {
        // An item puts the person first, but the matrix is keyed by group first: "12:3" is looked
        // up under group 3, then person 12. One item that is not found makes the whole check fail.
        const [idPersona = '', idGrupo = ''] = item.split(':');
        return members?.matrix?.sugerencias?.[idGrupo]?.[idPersona];
      }),
    ),
  });

/** The places that those of these suggestions ask for that are still open. */
function placesAsked(members: Members<SuggestionRecord | SuggestionRecord[]> | undefined, ids: Id) {
  // Ids are compared as text, so 7 and "7" match. An entry may hold one suggestion or a list,
  // which `[…].flat()` below brings to the same form. If person 12 has suggestion 7 for group 3,
  // the result is { idGrupo: '3', idPersona: 12 }, once for each place however many of its
  // suggestions match.
  const asked = String(ids).split(',');
  return Object.entries(members?.matrix?.sugerencias ?? {}).flatMap(([idGrupo, byPerson]) =>
    Object.entries(byPerson ?? {}).flatMap(([idPersona, suggestions]) =>
      [suggestions ?? []].flat().some((one) => asked.includes(String(one.idSugerenciaInvitacion)))
        ? { idGrupo, idPersona: Number(idPersona) }
        : [],
    ),
  );
}

/**
 * The server gets only the ids of the suggestions; `idRed` serves to read the matrix for the
 * check. That matrix must be present, since a missing one has no open places either and would look
 * like success.
 */
export const deleteSuggestNetGroupsInvitation = ({ idRed, idsSugerenciasInvitaciones }: Suggestions) =>
  saveOnServer(
    'invitaciones_eliminarSugerenciaInvitaciones',
    { idsSugerenciasInvitaciones },
    {
      repeatable: true,
      lookUp: found(
        getSuggestMembersMatrix({ idRed }),
        (members) => !!members?.matrix && !placesAsked(members, idsSugerenciasInvitaciones).length,
      ),
    },
  );

/** Another manager may have answered it otherwise, so what counts is who is in the group. */
const answersSuggestion = (method: string, accepts: boolean) => (params: Suggestions) =>
  saveOnServer(method, params, {
    repeatable: true,
    lookUp: found(getMembersMatrix(params), (members, { before }) => {
      const ids = params.idsSugerenciasInvitaciones;
      // Person and group are taken from the state before the write, because an answered suggestion
      // is no longer in the new matrix to tell them. The net's members must therefore have been
      // stored with their suggestions beforehand.
      const asked = placesAsked(before.nets.members?.[params.idRed], ids);
      // Without a matrix, without a known place, or with one of the suggestions still open,
      // nothing is proved. The middle test matters because `every` on an empty list would be true.
      if (!members?.matrix || !asked.length || placesAsked(members, ids).length) return false;
      const groups = members.matrix.personasPorGrupo;
      // For an acceptance each person must now be in the group asked for, for a rejection none of
      // them may be. With group 3 and person 12, an entry at that place confirms the first and
      // refutes the second.
      return asked.every(({ idGrupo, idPersona }) => !!groups?.[idGrupo]?.[idPersona] === accepts);
    }),
  });

export const acceptSuggestInvitation = answersSuggestion('invitaciones_aceptarSugerenciaInvitacion', true);
export const rejectSuggestInvitation = answersSuggestion('invitaciones_rechazarSugerenciaInvitacion', false);

type Acceptance = {
  id?: Id;
  net?: Pick<NetRecord, 'idRed'>;
  /** Who invited. */
  person?: PersonRecord;
  idEquipo?: Id;
  /** For an encrypted net, both in their travelling form: the invitation's, and the one that the person chose. */
  passwordDeCifrado?: string;
  nuevoPasswordDeCifrado?: string;
};

/**
 * The rest parameter gathers the two passwords. They are sent together, and only if the
 * invitation's own is there; a new one alone is left out.
 */
export const acceptNetInvitation = ({ id, net, person, idEquipo, ...passwords }: Acceptance, lookUp?: LookUp<null>) =>
  saveOnServer(
    'invitaciones_aceptarInvitacionARed',
    {
      idRedInvitacion: id,
      idRed: net?.idRed,
      idPersonaInvita: person?.idPersona,
      idEntornoPersonaInvita: person?.entorno?.idEntorno,
      idEquipo,
      ...(passwords.passwordDeCifrado && {
        passwordDeCifrado: passwords.passwordDeCifrado,
        nuevoPasswordDeCifrado: passwords.nuevoPasswordDeCifrado,
      }),
    },
    { repeatable: true, lookUp },
  );

export const rejectNetInvitation = ({ invitation }: { invitation: { id?: Id } }, lookUp?: LookUp<null>) =>
  saveOnServer(
    'invitaciones_rechazarInvitacionARed',
    { idRedInvitacion: invitation.id, invitacion: asItCame(invitation) },
    { repeatable: true, lookUp },
  );

export const transferNetInvitation = (offer: { idRed: Id; idEntornoRed?: number; idPersonaPara?: Id }) =>
  saveOnServer('invitaciones_traspasarRed', offer);

/**
 * The id of the transfer is sent as `idTraspasoRed`, beside that of the notification. Accepting
 * and rejecting differ in the method alone.
 */
const answersTransfer =
  (method: string) =>
  ({ id, idNotificacion }: { id?: Id; idNotificacion?: Id }, lookUp?: LookUp<null>) =>
    saveOnServer(method, { idTraspasoRed: id, idNotificacion }, { repeatable: true, lookUp });

export const acceptTransferNet = answersTransfer('invitaciones_aceptarTraspasoRed');
export const rejectTransferNet = answersTransfer('invitaciones_rechazarTraspasoRed');

type OfEvent = { idNotificacion?: Id; idEvento?: Id };
type Collisions = { colisiones?: { eventos?: { titulo?: string }[] } } | null | undefined;

/** An answer that names collisions has accepted nothing: ask the person, then send it with `ignorarComprobacion`. */
export const acceptEventInvitation = (
  params: OfEvent & {
    motivoAceptacion?: string;
    copiarAlarmas?: number | boolean;
    /**
     * A missing or false flag is sent as 0, so the check for collisions runs unless the caller
     * asks to skip it.
     */
    ignorarComprobacion?: number | boolean;
  },
  lookUp?: LookUp<null>,
) =>
  saveOnServer<Collisions>(
    'calendar_aceptarInvitacionAEvento',
    { ...params, copiarAlarmas: params.copiarAlarmas || 0, ignorarComprobacion: params.ignorarComprobacion || 0 },
    { lookUp },
  );

export const rejectEventInvitation = (params: OfEvent & { motivoRechazo?: string }, lookUp?: LookUp<null>) =>
  saveOnServer('calendar_rechazarInvitacionAEvento', params, { lookUp });
