import type { PersonRecord } from '@/core/records';
import type { Id } from '@/core/utils/sameId';
import { type LookUp, saveOnServer } from '@/service/callServer';
import { found } from '@/service/found';
import { asItCame } from '@/service/withoutNulls';
import type { NetMembersMatrixRecord, NetRecord, SuggestionRecord } from '../records';
import { getSuggestMembersMatrix, hasSeat, inMembers } from './members';

type Members<Suggested> = NetMembersMatrixRecord<Suggested>;

// The lists of these are texts of items such as "12:-1,15:3": see `InvitationsUtils`.
type Invited = { idRed: Id; personasInvitadas: string };
type Withdrawn = { idRed: Id; datosInvitaciones: string };
type Suggestions = { idRed: Id; idsSugerenciasInvitaciones: Id };

/** Each item names a person, a group if it is about one, and a team. */
const seatsIn = (items: string) =>
  items.split(',').map((item) => {
    const [idPersonaEliminada, ...place] = item.split(':');
    return { idPersonaEliminada, idEquipo: place.pop(), idGrupo: place.pop() };
  });

const invites = (method: string) => (params: Invited) =>
  saveOnServer(
    method,
    params,
    inMembers(params.idRed, (members) => seatsIn(params.personasInvitadas).every((seat) => hasSeat(members, seat))),
  );

const withdraws = (method: string) => (params: Withdrawn) =>
  saveOnServer(
    method,
    params,
    inMembers(
      params.idRed,
      (members) =>
        !seatsIn(params.datosInvitaciones).some(({ idEquipo, ...seat }) =>
          // Out of a group is out of it, whichever team somebody came with.
          hasSeat(members, seat.idGrupo ? seat : { ...seat, idEquipo }),
        ),
    ),
  );

export const sendInvitationToNet = invites('invitaciones_invitarARed');
export const sendInvitationToGroupNet = invites('invitaciones_invitarAGrupo');
export const deleteInvitationToNet = withdraws('invitaciones_eliminarInvitacionesARed');
export const deleteInvitationToNetGroup = withdraws('invitaciones_eliminarInvitacionesAGrupo');

/** Each item names a person and a group. */
export const suggestNetGroupsInvitation = (params: { idRed: Id; idsPersonasSugeridas: string }) =>
  saveOnServer('invitaciones_sugerirInvitacion', params, {
    lookUp: found(getSuggestMembersMatrix(params), (members) =>
      params.idsPersonasSugeridas.split(',').every((item) => {
        const [idPersona = '', idGrupo = ''] = item.split(':');
        return members?.matrix?.sugerencias?.[idGrupo]?.[idPersona];
      }),
    ),
  });

function lacksSuggestions(members: Members<SuggestionRecord | SuggestionRecord[]> | undefined, ids: Id) {
  if (!members?.matrix) return false;
  const open = Object.values(members.matrix.sugerencias ?? {}).flatMap((byPerson) => Object.values(byPerson ?? {}));
  const asked = String(ids).split(',');
  return !open.flat().some((suggestion) => asked.includes(String(suggestion?.idSugerenciaInvitacion)));
}

export const deleteSuggestNetGroupsInvitation = ({ idRed, idsSugerenciasInvitaciones }: Suggestions) =>
  saveOnServer(
    'invitaciones_eliminarSugerenciaInvitaciones',
    { idsSugerenciasInvitaciones },
    {
      lookUp: found(getSuggestMembersMatrix({ idRed }), (members) =>
        lacksSuggestions(members, idsSugerenciasInvitaciones),
      ),
    },
  );

const answersSuggestion = (method: string) => (params: Suggestions) =>
  saveOnServer(
    method,
    params,
    inMembers(params.idRed, (members) => lacksSuggestions(members, params.idsSugerenciasInvitaciones)),
  );

export const acceptSuggestInvitation = answersSuggestion('invitaciones_aceptarSugerenciaInvitacion');
export const rejectSuggestInvitation = answersSuggestion('invitaciones_rechazarSugerenciaInvitacion');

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
    { lookUp },
  );

export const rejectNetInvitation = ({ invitation }: { invitation: { id?: Id } }, lookUp?: LookUp<null>) =>
  saveOnServer(
    'invitaciones_rechazarInvitacionARed',
    { idRedInvitacion: invitation.id, invitacion: asItCame(invitation) },
    { lookUp },
  );

export const transferNetInvitation = (offer: { idRed: Id; idEntornoRed?: number; idPersonaPara?: Id }) =>
  saveOnServer('invitaciones_traspasarRed', offer);

const answersTransfer =
  (method: string) =>
  ({ id, idNotificacion }: { id?: Id; idNotificacion?: Id }, lookUp?: LookUp<null>) =>
    saveOnServer(method, { idTraspasoRed: id, idNotificacion }, { lookUp });

export const acceptTransferNet = answersTransfer('invitaciones_aceptarTraspasoRed');
export const rejectTransferNet = answersTransfer('invitaciones_rechazarTraspasoRed');

type OfEvent = { idNotificacion?: Id; idEvento?: Id };
type Collisions = { colisiones?: { eventos?: { titulo?: string }[] } } | null | undefined;

/** An answer that names collisions has accepted nothing: ask the person, then send it with `ignorarComprobacion`. */
export const acceptEventInvitation = (
  params: OfEvent & {
    motivoAceptacion?: string;
    copiarAlarmas?: number | boolean;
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
