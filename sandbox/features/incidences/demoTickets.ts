/*
 * Fills a new world with seven scopes and 150 tickets, plus one attached PDF and two
 * notifications. Nothing is random: a ticket's author, state, votes, comments and flags follow
 * from its age, a counter that is 0 for the newest ticket, so the same creation time gives the
 * same tickets. seedTickets turns the table rows into scopes first, because each ticket holds a
 * reference to its scope and to one of its sections, and it dresses up the printer ticket last,
 * once that is in the map.
 */
import { DAY, HOUR } from '../../core/clock';
import { cycle } from '../../core/helpers';
import type { World } from '../../core/world';
import { ALMENDRAL, MAREA } from '../../directory/organisations';
import { textPdf } from '../../drawing/textPdf';
import { storeFile } from '../files/storedFiles';
import { notify } from '../notifications/ledger';
import {
  allScopes,
  allTickets,
  PLATFORM,
  PRIVATE,
  PUBLIC,
  type Scope,
  SPAM,
  type Ticket,
  type TicketComment,
} from './model';

/** The manager supervises all but the last three. Person 12 may create scopes and supervises none. */
export const demoScopes = {
  computing: 70_001,
  building: 70_002,
  vehicles: 70_003,
  purchases: 70_004,
  ideas: 70_005,
  unclassified: 70_006,
  marea: 70_007,
};

/**
 * Ids of tickets with special content: 150 is age 0 and gets the PDF, 149 is age 1 and gets 29
 * comments and the whole staff as voters. Both must stay between 1 and 150, the ids that
 * seedTickets creates.
 */
export const demoTickets = { printer: 150, crowded: 149 };

const THREE = ['Urgente', 'Normal', 'Leve'];

/**
 * One scope as a table row. The order of supervisors matters, since the first one answers and
 * handles the seeded tickets, and a row with no problems gets a scope but no tickets.
 */
type Row = [
  nombre: string,
  resumen: string,
  color: string,
  sections: string[],
  classes: string[],
  supervisors: number[],
  problems: string[],
];

// biome-ignore format: a table
const SCOPES: Row[] = [
  ['Informática', 'IT', '#1479BB', ['Impresoras', 'Red y wifi', 'Programas'], ['Bloquea el trabajo', 'Urgente', 'Normal', 'Leve', 'Consulta', 'Sugerencia'], [1, 17],
    ['La impresora de la 2.ª planta atasca el papel', 'El wifi se corta en la sala de juntas', 'El programa de planos no abre los archivos grandes', 'El plóter imprime con franjas', 'La red va muy lenta por la tarde', 'Ha caducado la licencia de presupuestos']],
  ['Edificio', 'ED', '#2e7d32', ['Climatización', 'Iluminación', 'Fontanería'], ['Peligro', 'Urgente', 'Normal', 'Leve', 'Estética'], [1, 13],
    ['El aire acondicionado gotea en el archivo', 'Parpadea el fluorescente del pasillo', 'El grifo de la cocina pierde agua', 'Hace frío en la sala de maquetas', 'No se enciende la luz del garaje', 'No sale agua caliente en el vestuario']],
  ['Vehículos', 'VE', '#ef6c00', ['Furgonetas', 'Turismos'], THREE, [1],
    ['La furgoneta blanca tiene un faro fundido', 'Se enciende el aviso del aceite', 'Falta la tarjeta de combustible', 'Toca cambiar los neumáticos']],
  ['Compras', 'CO', '#9c27b0', ['Papelería', 'Equipos de obra'], THREE, [1, 18],
    ['Se ha acabado el papel A3', 'Faltan cascos de talla pequeña', 'Hacen falta carpetas para la entrega', 'El medidor láser no carga']],
  ['Ideas y mejoras', 'ID', '#E8387C', ['Oficina', 'Procesos'], ['Interesante', 'Para más adelante'], [14],
    ['Un aparcamiento de bicis en el patio', 'Plantilla común para las actas de obra', 'Fuente de agua en la 2.ª planta']],
  ['Seguridad', 'SE', '#d62d20', ['Accesos'], [], [13], []],
  ['Pedidos a la cooperativa', 'PE', '#0f7c8a', ['Repartos', 'Facturas'], THREE, [103],
    ['El pedido del viernes llegó incompleto', 'La factura no lleva nuestro número de pedido']],
];

/**
 * These go into the ticket's texto without escaping, so they may hold markup such as the bold
 * sentence below.
 */
const DETAILS = [
  'Ocurre desde el lunes, sobre todo a primera hora. Ya hemos probado lo de siempre y sigue igual.',
  'Lo he notado esta mañana. Nos afecta a varios del equipo y el jueves tenemos una entrega.',
  'No corre prisa, pero convendría mirarlo antes de que vaya a más.',
  'Es la segunda vez este mes. <b>La anterior se arregló en una tarde.</b>',
];

const SAID = [
  'A mí me pasa lo mismo desde ayer.',
  'Lo estamos mirando; os contamos hoy.',
  'Gracias, quedo pendiente.',
  'Hemos avisado al proveedor. Vendrá mañana.',
];

function scopeOf([nombre, resumen, bgColor, sections, classes, supervisors]: Row, index: number): Scope {
  // The id comes from the row's place in SCOPES, so the rows must keep the order of demoScopes:
  // row 3 gives 70_004, which is purchases. Inserting a row in the middle would shift the special
  // cases below to other scopes.
  const idAmbito = demoScopes.computing + index;
  // Section ids append the place to the scope id, so the second section of 70_002 is 700021; this
  // stays unique up to ten sections per scope. Weights count down to 1, so Urgente, Normal and
  // Leve get 3, 2 and 1. They must differ within a scope, because incidencias_addTicket finds the
  // class by its weight.
  return {
    idAmbito,
    nombre,
    resumen,
    bgColor,
    fgColor: '#ffffff',
    ticketsArePublic: idAmbito !== demoScopes.purchases,
    descripcion: `Avisos y peticiones sobre ${sections.join(', ').toLowerCase()}.`,
    idEntorno: idAmbito === demoScopes.marea ? MAREA : ALMENDRAL,
    isPublic: idAmbito === demoScopes.marea || idAmbito === demoScopes.ideas,
    gravedades: classes.map((name, place) => ({ nombre: name, valor: classes.length - place })),
    sections: sections.map((name, place) => ({
      idSeccion: idAmbito * 10 + place,
      nombre: name,
      resumen: name.slice(0, 3).toUpperCase(),
    })),
    supervisors: new Set(supervisors),
    muted: new Set(idAmbito === demoScopes.vehicles ? [1] : []),
  };
}

/** `age` is 0 for the newest. */
function ticketOf(world: World, scope: Scope, problems: string[], age: number, turn: number): Ticket {
  // Ids and dates run the same way: age 0 is ticket 150 and age 149 is ticket 1, the oldest.
  const idTicket = 150 - age;
  // The newest ticket is three hours old when the world begins. That leaves room for its
  // conversation, whose last entry comes two and a half hours after filing, without reaching into
  // the future.
  const fecha = world.createdAt - 3 * HOUR - age * 1.4 * DAY;
  const [supervisor = 1] = scope.supervisors;
  const idPersona = cycle([2, 16, 20, 2, 22, 15, 1, 6, 19, 3, 21], age);
  const idEstado = cycle(age < 40 ? [1, 2, 1, 1, 4, 2, 1] : [4, 4, 3, 1, 5, 4, 6, 2], age);
  const staff = Array.from({ length: 28 }, (_, index) => 11 + index);
  // Even places are remarks from staff, odd ones are answers from the supervisor, five minutes
  // apart. The id joins ticket and place, so place 3 of ticket 149 is 14903; places must stay
  // below 100 or they would run into the next ticket's ids.
  const comment = (_: unknown, place: number): TicketComment => ({
    id: idTicket * 100 + place,
    idPersona: place % 2 ? supervisor : cycle(staff, age + place),
    tipo: place % 2 ? 2 : 0,
    texto: cycle(SAID, place),
    fecha: fecha + (place + 1) * 300_000,
    files: [],
  });
  const comments = Array.from({ length: idTicket === demoTickets.crowded ? 29 : cycle([2, 0, 1, 4], age) }, comment);
  // A ticket in state 1 has nobody assigned, which is also how incidencias_desasignarTicket leaves
  // one that was in state 2.
  const handler = idEstado === 1 ? undefined : { idPersona: supervisor, since: fecha + HOUR };
  // Place 99 keeps the id of the platform's note clear of the at most 29 ordinary comments. Its
  // time, 150 minutes after filing, is later than the 29th comment at 145 minutes, so pushing it
  // last keeps the conversation in order of time.
  if (handler)
    comments.push({
      ...comment(null, 99),
      fecha: handler.since + 1.5 * HOUR,
      idPersona: PLATFORM,
      tipo: 1,
      texto: 'El ticket se está tramitando',
      forSupervisors: 'Ticket asignado al <b>equipo de soporte</b>',
    });
  // The run of voters starts at a place from 0 to 8 that moves with the age, and person 2 joins on
  // ages 5, 11, 17 and so on. The author may be among them here and is taken out below.
  const voters =
    idTicket === demoTickets.crowded
      ? staff
      : staff.slice(age % 9, (age % 9) + cycle([3, 0, 1, 0, 5], age)).concat(age % 6 === 5 ? [2] : []);
  // The author is left out of voters because the vote count adds one for them. Ages 22, 45, 68 and
  // so on are duplicates, and ages 30, 61, 92 and 123 are spam whatever the scope's default. The
  // two newest tickets have news for their author and supervisor.
  return {
    idTicket,
    scope,
    idPersona,
    idEstado,
    fecha,
    handler,
    comments,
    files: [],
    isDuplicate: age % 23 === 22,
    section: cycle(scope.sections, turn),
    titulo: cycle(problems, turn),
    texto: `<p>${cycle(DETAILS, age)}</p>`,
    gravedad: cycle(scope.gravedades, age + 1).nombre,
    happenedAt: fecha - HOUR,
    visibilidad: age % 31 === 30 ? SPAM : scope.ticketsArePublic ? PUBLIC : PRIVATE,
    voters: new Set(voters.filter((id) => id !== idPersona)),
    hasNewsFor: new Set(age < 2 ? [idPersona, supervisor] : []),
  };
}

export function seedTickets(world: World) {
  const scopes = SCOPES.map(scopeOf);
  allScopes(world).push(...scopes);
  // Leaves out scopes without problems, since there would be no title to give their tickets. Six
  // of the seven rows remain.
  const used = scopes.flatMap((scope, index) =>
    SCOPES[index]?.[6].length ? [{ scope, problems: SCOPES[index][6] }] : [],
  );
  // Goes from oldest to newest, so the map is filled in rising order of id. The turn grows by one
  // after six tickets (ages 0 to 5 have turn 0, ages 6 to 11 have turn 1), which moves a scope's
  // successive tickets through its sections and problems one at a time.
  for (let age = 149; age >= 0; age--) {
    const { scope, problems } = cycle(used, age);
    const ticket = ticketOf(world, scope, problems, age, Math.floor(age / used.length));
    allTickets(world).set(ticket.idTicket, ticket);
  }
  // The cast holds because the loop has just created ticket 150.
  const printer = allTickets(world).get(demoTickets.printer) as Ticket;
  const bytes = textPdf('Informe de errores', ['Atasco en la bandeja 2']);
  printer.files.push(
    storeFile(world, {
      idPersona: printer.idPersona,
      name: 'Informe de errores.pdf',
      bytes,
      tipoFichero: 1,
      audience: `organisation:${ALMENDRAL}`,
    }),
  );
  // The id is a string because incidencias_visitarTicket compares it with String(idTicket) when it
  // marks notifications as read. Types 40 and 39 are the ones tickets.ts uses for a new ticket and
  // for news, and they go with the hasNewsFor marks given to this ticket.
  const about = { id: String(printer.idTicket), texto: printer.titulo, fecha: printer.fecha };
  notify(world, [1], { ...about, idTipoNotificaciones: 40, idPersonaEmite: printer.idPersona });
  notify(world, [printer.idPersona], { ...about, idTipoNotificaciones: 39, idPersonaEmite: 1 });
}
