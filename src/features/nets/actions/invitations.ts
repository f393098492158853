import type { PersonRecord } from '@/core/records';
import type { Id } from '@/core/utils/sameId';
import { saveOnServer } from '@/service/callServer';
import type { Params } from '@/service/records';
import type { NetRecord } from '../records';

const sends =
  <Sent extends Params>(method: string) =>
  (params: Sent) =>
    saveOnServer(method, params);

// The lists of these are texts of items such as "12:-1,15:3": see `InvitationsUtils`.
type Invited = { idRed: Id; personasInvitadas: string };
type Withdrawn = { idRed: Id; datosInvitaciones: string };
type Suggestions = { idsSugerenciasInvitaciones: Id };

export const sendInvitationToNet = sends<Invited>('invitaciones_invitarARed');
export const sendInvitationToGroupNet = sends<Invited>('invitaciones_invitarAGrupo');
export const deleteInvitationToNet = sends<Withdrawn>('invitaciones_eliminarInvitacionesARed');
export const deleteInvitationToNetGroup = sends<Withdrawn>('invitaciones_eliminarInvitacionesAGrupo');
export const suggestNetGroupsInvitation = sends<{ idRed: Id; idsPersonasSugeridas: string }>(
  'invitaciones_sugerirInvitacion',
);
export const deleteSuggestNetGroupsInvitation = sends<Suggestions>('invitaciones_eliminarSugerenciaInvitaciones');
export const acceptSuggestInvitation = sends<Suggestions & { idRed: Id }>('invitaciones_aceptarSugerenciaInvitacion');
export const rejectSuggestInvitation = sends<Suggestions & { idRed: Id }>('invitaciones_rechazarSugerenciaInvitacion');

type Acceptance = {
  id?: Id;
  net?: Pick<NetRecord, 'idRed'> | null;
  /** Who invited. */
  person?: PersonRecord | null;
  idEquipo?: Id;
  /** For an encrypted net, both in their travelling form: the invitation's, and the one that the person chose. */
  passwordDeCifrado?: string | null;
  nuevoPasswordDeCifrado?: string;
};

export const acceptNetInvitation = ({ id, net, person, idEquipo, ...passwords }: Acceptance) =>
  saveOnServer('invitaciones_aceptarInvitacionARed', {
    idRedInvitacion: id,
    idRed: net?.idRed,
    idPersonaInvita: person?.idPersona,
    idEntornoPersonaInvita: person?.entorno?.idEntorno,
    idEquipo,
    ...(passwords.passwordDeCifrado && {
      passwordDeCifrado: passwords.passwordDeCifrado,
      nuevoPasswordDeCifrado: passwords.nuevoPasswordDeCifrado,
    }),
  });

export const rejectNetInvitation = ({ invitation }: { invitation: { id?: Id } }) =>
  saveOnServer('invitaciones_rechazarInvitacionARed', { idRedInvitacion: invitation.id, invitacion: invitation });

export const transferNetInvitation = sends<{ idRed: Id; idEntornoRed?: number; idPersonaPara?: Id }>(
  'invitaciones_traspasarRed',
);

const answersTransfer =
  (method: string) =>
  ({ id, idNotificacion }: { id?: Id; idNotificacion?: Id }) =>
    saveOnServer(method, { idTraspasoRed: id, idNotificacion });

export const acceptTransferNet = answersTransfer('invitaciones_aceptarTraspasoRed');
export const rejectTransferNet = answersTransfer('invitaciones_rechazarTraspasoRed');

type OfEvent = { idNotificacion?: Id | null; idEvento?: Id };
type Collisions = { colisiones?: { eventos?: { titulo?: string }[] } } | null | undefined;

/** An answer that names collisions has accepted nothing: ask the person, then send it with `ignorarComprobacion`. */
export const acceptEventInvitation = (
  params: OfEvent & {
    motivoAceptacion?: string;
    copiarAlarmas?: number | boolean;
    ignorarComprobacion?: number | boolean;
  },
) =>
  saveOnServer<Collisions>('calendar_aceptarInvitacionAEvento', {
    ...params,
    copiarAlarmas: params.copiarAlarmas || 0,
    ignorarComprobacion: params.ignorarComprobacion || 0,
  });

export const rejectEventInvitation = sends<OfEvent & { motivoRechazo?: string }>('calendar_rechazarInvitacionAEvento');
