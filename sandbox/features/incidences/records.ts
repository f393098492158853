/*
 * Turns scopes, tickets and comments into the records that the client receives. Each record is
 * made for one reader: rights, votes, news and the supervisors' text depend on who asks.
 * ticketEntry is the base, giving a full entry and a short one for lists, and fullTicket extends
 * the full entry with conversation, voters, tasks and files. These functions check no access, so
 * callers must already have established that the person may see the ticket.
 */
import { ageOf, formatTime } from '../../core/clock';
import { listed } from '../../core/traffic';
import { organisationById } from '../../directory/organisations';
import { namesOf, personRecord, pictureAddress } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { fileRecord } from '../files/fileRecords';
import { tasksOf } from '../tasks/records';
import { type Asking, manages, PLATFORM, type Scope, type Ticket, type TicketComment, ticketRights } from './model';

/**
 * Ids for a scope's default visibility. They are separate from the PUBLIC and PRIVATE values of a
 * ticket, and scopes.ts compares against the first one when a scope is saved.
 */
export const [PUBLIC_BY_DEFAULT, PRIVATE_BY_DEFAULT] = [-111000, -111001];

export const environmentRecord = (idEntorno: number) => ({ idEntorno, nombre: organisationById(idEntorno).nombre });

export function scopeRecord({ me, origin }: Asking, scope: Scope) {
  const { idAmbito, nombre, descripcion, resumen, bgColor, fgColor, gravedades } = scope;
  const esSupervisor = scope.supervisors.has(me.idPersona);
  const isManager = manages(scope, me);
  // The picture's address carries both colours without their #, as in /ambito/1479BB-ffffff, and
  // the ambito method reads them back from there. New colours therefore give a new address. A
  // resumen of IT in scope 70001 is sent as IT-70001.
  return {
    idAmbito,
    nombre,
    descripcion,
    bgColor,
    fgColor,
    gravedades,
    esSupervisor,
    resumen: `${resumen}-${idAmbito}`,
    urlImagen: `${origin}/ambito/${bgColor.slice(1)}-${fgColor.slice(1)}`,
    privacidad: { idPrivacidad: scope.isPublic ? 1 : 2 },
    visibilidadPorDefecto: { id: scope.ticketsArePublic ? PUBLIC_BY_DEFAULT : PRIVATE_BY_DEFAULT },
    entorno: environmentRecord(scope.idEntorno),
    noSuscrito: scope.muted.has(me.idPersona),
    permisos: {
      puedeEditar: isManager,
      puedeCrearSecciones: isManager,
      puedeArchivar: isManager,
      puedeResolverIncidencias: esSupervisor,
    },
  };
}

function commentRecord(
  call: Asking,
  supervises: boolean,
  { id, idPersona, tipo, texto, forSupervisors, fecha, files }: TicketComment,
) {
  // The platform has no entry in the directory, so its comments carry the bare id instead of a
  // person record. The supervisors' text is left undefined for other readers, who get just the
  // common text.
  return {
    idComentario: id,
    persona: idPersona === PLATFORM ? { idPersona } : personRecord(call, personById(call.world, idPersona)),
    tipo: { id: tipo },
    texto,
    textoSupervisores: supervises ? forSupervisors : undefined,
    ficheros: files.map((file) => fileRecord(call, file)),
    fecha_str: formatTime(fecha, call.me.timeZone).slice(0, -3),
    antiguedad: ageOf(call, fecha),
  };
}

export function ticketEntry(call: Asking, ticket: Ticket) {
  const { world, me } = call;
  const { idTicket, titulo, texto, scope, section, handler, voters } = ticket;
  const instant = (time: number) => new Date(time).toISOString();
  // The vote count includes the author, who is not in voters, so a ticket nobody else reported
  // shows 1. The comment count includes the platform's notes. Without a handler, both fields about
  // the assignment are undefined. numTicket joins the two abbreviations and the id, as in
  // IT-IMP-150.
  const entry = {
    idTicket,
    titulo,
    texto,
    seccion: section,
    idTarea: ticket.idTarea,
    numTicket: `${scope.resumen}-${section.resumen}-${idTicket}`,
    estado: { idEstado: ticket.idEstado },
    visibilidad: { id: ticket.visibilidad },
    gravedad: { nombre: ticket.gravedad },
    ambito: scopeRecord(call, scope),
    contadores: { numVotos: voters.size + 1, numComentarios: ticket.comments.length },
    persona: personRecord(call, personById(world, ticket.idPersona)),
    fecha: instant(ticket.fecha),
    fechaHoraIncidencia: instant(ticket.happenedAt),
    personaAsignada: handler && personRecord(call, personById(world, handler.idPersona)),
    fechaAsignada: handler && instant(handler.since),
    heVotado: voters.has(me.idPersona),
    tieneNovedades: ticket.hasNewsFor.has(me.idPersona),
    permisos: ticketRights(ticket, me),
  };
  // Lists send the short form, while fullTicket builds on the whole entry.
  return { entry, short: listed(world, entry, ['idTicket', 'titulo', 'estado']) };
}

export function fullTicket(call: Asking, ticket: Ticket) {
  const { entry } = ticketEntry(call, ticket);
  // A lighter record than personRecord, for the people who have voted.
  const affected = (idPersona: number) => {
    const person = personById(call.world, idPersona);
    return {
      idPersona,
      nombreCompleto: namesOf(person).nombreCompleto,
      email: person.email,
      urlImagen: pictureAddress(call, person),
    };
  };
  // Comments are stored oldest first and sent newest first; map has made a new array by then, so
  // reverse leaves the ticket's own order alone. The files are the ticket's own followed by those
  // of its comments, which also appear under each comment. personasHanVotado leaves out the author
  // and is thus one shorter than numVotos.
  return {
    ...entry,
    _completo: true,
    tareas: tasksOf(call, { idActividad: ticket.idTicket, ofTicket: true }),
    personasHanVotado: [...ticket.voters].map(affected),
    comentarios: ticket.comments
      .map((comment) => commentRecord(call, entry.permisos.puedoSupervisar, comment))
      .reverse(),
    ficheros: [...ticket.files, ...ticket.comments.flatMap(({ files }) => files)].map((file) => fileRecord(call, file)),
  };
}
