/*
 * Files, lists, comments on and supervises tickets, and tells the people concerned. A single
 * ticket is fetched with myTicket, so one that the person may not see is refused before anything
 * changes. New tickets and clones both end in file, which gives them an id and notifies
 * supervisors. Changes by supervisors go through supervise, which checks a right, applies the
 * change, notes it in the conversation and announces it. Live pushes go to those who can see the
 * ticket, while notifications and news marks are kept for narrower groups.
 */
import { readTime } from '../../core/clock';
import { type Call, type Feature, method } from '../../core/feature';
import { fold } from '../../core/helpers';
import { flag, int, ints, json, optional, type ParamsOf, text, wrongParam } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { escapeHtml } from '../../core/reply';
import { persons } from '../../directory/persons';
import { takeUpload } from '../files/storedFiles';
import { markRead, notify } from '../notifications/ledger';
import { seedTickets } from './demoTickets';
import {
  allTickets,
  involvedIn,
  maySee,
  mayUse,
  myTicket,
  PLATFORM,
  PRIVATE,
  PUBLIC,
  readersAmong,
  SPAM,
  scopeById,
  type Ticket,
  ticketRights,
} from './model';
import { fullTicket, ticketEntry } from './records';

const PAGE_SIZE = 20;
const [NEWS, NEW_TICKET] = [39, 40];

/**
 * Escapes first and adds the tags afterwards, or they would be escaped too. Typing "a<b", a line
 * break and "c" gives <p>a&lt;b<br>c</p>.
 */
const asHtml = (typed: string) => `<p>${escapeHtml(typed).replaceAll('\n', '<br>')}</p>`;

/**
 * The readers are worked out at the moment of the call, so after a change of visibility the push
 * follows the new one.
 */
export function announce({ world, push }: Call, ticket: Ticket, subtipo: string, data = {}) {
  push.toPersons(readersAmong(world, ticket, persons(world).keys()), {
    tipo: 'incidencias',
    subtipo,
    data: { idTicket: ticket.idTicket, ...data },
  });
}

/**
 * Anything but an array counts as no files. Each file gets the audience of its scope: everyone for
 * a public scope, otherwise the scope's organisation.
 */
function uploadsOf(call: Call, ticket: Pick<Ticket, 'scope'>, listed: unknown) {
  return (Array.isArray(listed) ? listed : []).map((descriptor) => {
    const file = takeUpload(call, descriptor);
    file.audience = ticket.scope.isPublic ? 'everyone' : `organisation:${ticket.scope.idEntorno}`;
    return file;
  });
}

function file(
  call: Call,
  fields: Omit<Ticket, 'idTicket' | 'fecha' | 'idEstado' | 'voters' | 'hasNewsFor' | 'comments'>,
) {
  const { world, me } = call;
  // One above the highest id so far, so the first ticket filed after the 150 seeded ones is 151.
  // The 0 makes an empty map start at 1 instead of failing on -Infinity.
  const idTicket = Math.max(0, ...allTickets(world).keys()) + 1;
  // The given fields are spread first so that those below win. A clone passes a whole ticket, with
  // its old id, date, state, votes and comments; if these came through, it would take the
  // original's place in the map.
  const ticket: Ticket = {
    ...fields,
    idTicket,
    fecha: world.clock.now(),
    idEstado: 1,
    voters: new Set(),
    hasNewsFor: new Set(),
    comments: [],
  };
  allTickets(world).set(idTicket, ticket);
  // Muting takes a supervisor off this notification only. The push below still reaches them.
  const listening = [...ticket.scope.supervisors].filter((id) => !ticket.scope.muted.has(id));
  notify(world, listening, {
    idTipoNotificaciones: NEW_TICKET,
    id: String(idTicket),
    idPersonaEmite: me.idPersona,
    texto: ticket.titulo,
  });
  announce(call, ticket, 'addTicket');
  return { idTicket };
}

const id = optional(int);

const query = {
  filtro: optional(text),
  idEntorno: int,
  idPersonaAsignada: id,
  idsEstados: optional(text),
  idsVisibilidades: optional(ints),
  sinAsignar: flag,
  soloDuplicados: flag,
  soloMisTickets: flag,
  soloMisReportes: flag,
  soloDeSupervisor: flag,
  saltarDuplicadosNoMios: flag,
  paginacionNumero: int,
};

/**
 * Applies the filters of the list. It doesn't check access, which listTickets does with maySee
 * beforehand.
 */
function passes({ me }: Call, ticket: Ticket, asked: ParamsOf<typeof query>) {
  const isMine = ticket.idPersona === me.idPersona;
  const isReported = ticket.voters.has(me.idPersona);
  const words = fold(`${ticket.titulo} ${ticket.texto}`);
  // An organisation of -1 means the person's own. Without a choice of visibilities, spam is hidden
  // except from its author. Asking for both own tickets and own reports gives either kind, not
  // just those that are both. A duplicate passes if it is the person's or duplicates aren't
  // skipped, and other tickets pass unless only duplicates are wanted. Every word of the filter
  // must occur in the title or text, in whatever order; an empty filter becomes one empty word,
  // which is found everywhere.
  return (
    ticket.scope.idEntorno === (asked.idEntorno === -1 ? me.idEntorno : asked.idEntorno) &&
    (asked.idsVisibilidades?.includes(ticket.visibilidad) ?? (ticket.visibilidad !== SPAM || isMine)) &&
    (asked.idsEstados?.split(',').map(Number).includes(ticket.idEstado) ?? true) &&
    (!(asked.soloMisTickets || asked.soloMisReportes) ||
      (asked.soloMisTickets && isMine) ||
      (asked.soloMisReportes && isReported)) &&
    (!asked.soloDeSupervisor || ticket.scope.supervisors.has(me.idPersona)) &&
    (!asked.sinAsignar || !ticket.handler) &&
    (!asked.idPersonaAsignada || ticket.handler?.idPersona === asked.idPersonaAsignada) &&
    (ticket.isDuplicate ? isMine || !asked.saltarDuplicadosNoMios : !asked.soloDuplicados) &&
    fold(asked.filtro ?? '')
      .split(/\s+/)
      .every((word) => words.includes(word))
  );
}

const listTickets = method({ ...query, paginacionClaveFecha: optional(text) }, (call, asked) => {
  const { paginacionNumero } = asked;
  // The key holds the list still, so that a ticket filed meanwhile moves no page.
  const until = Number(asked.paginacionClaveFecha) || call.world.clock.now();
  const found = [...allTickets(call.world).values()]
    .filter((ticket) => ticket.fecha <= until && maySee(ticket, call.me) && passes(call, ticket, asked))
    .sort((a, b) => b.fecha - a.fecha);
  // Pages count from 1, so page 2 takes places 20 to 39. With 40 tickets found, page 2 reports
  // that there are no more; with 41 it doesn't.
  return {
    arrayTickets: found
      .slice((paginacionNumero - 1) * PAGE_SIZE, paginacionNumero * PAGE_SIZE)
      .map((ticket) => ticketEntry(call, ticket).short),
    noExistenMasTickets: found.length <= paginacionNumero * PAGE_SIZE,
    paginacionClaveFecha: until,
    paginacionNumero,
    paginacionSiguienteNumero: paginacionNumero + 1,
    ticketsSonCompletos: false,
  };
});

/**
 * Ids that are unknown or hidden from the person are left out without a refusal, so the answer may
 * be shorter than the request. The rest keep the order asked for.
 */
const readTickets = method({ idsTickets: ints, ticketCompleto: flag }, (call, { idsTickets, ticketCompleto }) => ({
  arrayTickets: idsTickets
    .flatMap((idTicket) => allTickets(call.world).get(idTicket) ?? [])
    .filter((ticket) => maySee(ticket, call.me))
    .map((ticket) => (ticketCompleto ? fullTicket(call, ticket) : ticketEntry(call, ticket).short)),
}));

const vote = (subtipo: 'masUno' | 'menosUno') =>
  method({ idTicket: int }, (call, { idTicket }) => {
    const ticket = myTicket(call, idTicket);
    const { idPersona } = call.me;
    // The author already counts as one vote, so they may neither add nor withdraw another.
    demand(ticket.idPersona !== idPersona);
    ticket.voters[subtipo === 'masUno' ? 'add' : 'delete'](idPersona);
    // The total adds the author in the same way as ticketEntry, so a pushed number agrees with a
    // fetched one.
    announce(call, ticket, subtipo, { idPersona, numVotos: ticket.voters.size + 1 });
  });

/** A supervisor's change, which the platform notes in the ticket's conversation. */
export const supervise = (
  note: string,
  right: keyof ReturnType<typeof ticketRights>,
  change: (ticket: Ticket, call: Call) => unknown,
) =>
  method({ idTicket: int }, (call, { idTicket }) => {
    const ticket = myTicket(call, idTicket);
    // The right is worked out on the ticket as it stands before the change.
    demand(ticketRights(ticket, call.me)[right]);
    // Runs before the note is written, so a change that refuses leaves no trace in the
    // conversation and announces nothing. Its result becomes the method's answer, which is how a
    // clone returns its new idTicket.
    const result = change(ticket, call);
    const { world } = call;
    ticket.comments.push({
      id: world.newId(),
      idPersona: PLATFORM,
      tipo: 1,
      texto: note,
      fecha: world.clock.now(),
      files: [],
    });
    announce(call, ticket, 'updateTicket');
    return result;
  });

export const tickets: Feature = {
  seed: seedTickets,
  methods: {
    // One method with two uses: given ids it reads those tickets, otherwise it searches page by
    // page. The raw parameters are looked at because each branch declares its own.
    incidencias_getTickets: (call) => (call.raw.idsTickets ? readTickets(call) : listTickets(call)),

    incidencias_addTicket: method(
      {
        idAmbito: int,
        idSeccion: int,
        titulo: text,
        texto: text,
        fechaHora: text,
        gravedad: int,
        ficheros: optional(json),
      },
      (call, { titulo, ...params }) => {
        const scope = scopeById(call.world, params.idAmbito);
        // Readers with soloLectura can see a scope's tickets but not file one.
        demand(mayUse(scope, call.me) && !call.me.soloLectura);
        // The files are taken last, after section, class and time have been checked, so a wrong
        // parameter leaves the uploads untouched. The class arrives as its weight and is stored by
        // name: 3 becomes Urgente in a scope with three classes. The time comes without seconds,
        // so :00 is added before it is read in the person's time zone.
        return file(call, {
          scope,
          titulo,
          idPersona: call.me.idPersona,
          texto: asHtml(params.texto),
          section: scope.sections.find(({ idSeccion }) => idSeccion === params.idSeccion) ?? wrongParam('idSeccion'),
          gravedad: scope.gravedades.find(({ valor }) => valor === params.gravedad)?.nombre ?? wrongParam('gravedad'),
          happenedAt: readTime(`${params.fechaHora}:00`, call.me.timeZone) ?? wrongParam('fechaHora'),
          visibilidad: scope.ticketsArePublic ? PUBLIC : PRIVATE,
          files: uploadsOf(call, { scope }, params.ficheros),
        });
      },
    ),

    incidencias_comentarTicket: method(
      { idTicket: int, texto: text, ficheros: optional(json) },
      (call, { idTicket, texto, ficheros }) => {
        const { world, me, push } = call;
        const ticket = myTicket(call, idTicket);
        const rights = ticketRights(ticket, me);
        // Checked before the uploads are taken, so a refused comment uses up no files.
        demand(rights.puedoComentar);
        const files = uploadsOf(call, ticket, ficheros);
        ticket.comments.push({
          id: world.newId(),
          idPersona: me.idPersona,
          tipo: rights.puedoSupervisar ? 2 : 0,
          texto: asHtml(texto),
          fecha: world.clock.now(),
          files,
        });
        // Author, voters and supervisors, without the one who is writing. Supervisors who muted
        // the scope are included, since muting concerns new tickets.
        const others = [...involvedIn(ticket)].filter((idPersona) => idPersona !== me.idPersona);
        for (const idPersona of others) ticket.hasNewsFor.add(idPersona);
        // Two pushes with different audiences: everybody who can see the ticket learns of the
        // comment, while only those involved get the mark for news.
        announce(call, ticket, 'comentarioNuevo');
        push.toPersons(others, {
          tipo: 'incidencias',
          subtipo: 'tieneNovedades',
          data: { idTicket, tieneNovedades: true },
        });
        notify(world, others, {
          idTipoNotificaciones: NEWS,
          id: String(idTicket),
          idPersonaEmite: me.idPersona,
          texto: ticket.titulo,
        });
      },
    ),

    incidencias_visitarTicket: method({ idTicket: int }, (call, { idTicket }) => {
      const { idPersona } = call.me;
      // Undoes what a comment set for this person: the news mark here, then the notifications,
      // then the mark in the client. Other people's marks stay.
      myTicket(call, idTicket).hasNewsFor.delete(idPersona);
      markRead(
        call.world,
        idPersona,
        (entry) => [NEWS, NEW_TICKET].includes(entry.idTipoNotificaciones) && entry.id === String(idTicket),
      );
      call.push.toPerson(idPersona, {
        tipo: 'incidencias',
        subtipo: 'tieneNovedades',
        data: { idTicket, tieneNovedades: false },
      });
    }),

    incidencias_masUno: vote('masUno'),
    incidencias_menosUno: vote('menosUno'),

    incidencias_updateTicket: supervise(
      'Ha cambiado la visibilidad del ticket',
      'puedoSupervisar',
      (ticket, { raw }) => {
        // supervise declares just idTicket, so further parameters are read from the raw ones and
        // converted here.
        ticket.visibilidad = int(raw.idVisibilidad, 'idVisibilidad');
      },
    ),
    incidencias_asignarTicket: supervise('El ticket se está tramitando', 'puedoSupervisar', (ticket, { world, me }) => {
      // The right asked for is puedoSupervisar and not puedoAsignar, which is false once there is
      // a handler. That lets a supervisor who comes second reach this clearer message.
      if (ticket.handler) refuse('El ticket ya está asignado');
      ticket.handler = { idPersona: me.idPersona, since: world.clock.now() };
      // Only state 1 moves on; a ticket in another state gains a handler and keeps its state.
      if (ticket.idEstado === 1) ticket.idEstado = 2;
    }),
    incidencias_desasignarTicket: supervise('El ticket vuelve a estar pendiente', 'puedoDesasignar', (ticket) => {
      ticket.handler = undefined;
      // The counterpart of assigning: state 2 goes back to 1, and other states, such as 6 after a
      // forced closing, stay.
      if (ticket.idEstado === 2) ticket.idEstado = 1;
    }),
    incidencias_forzarCerrarTicket: supervise('Se ha cerrado el ticket', 'puedoSupervisar', (ticket) => {
      // The handler stays, so reopening the ticket can put it back in state 2.
      ticket.idEstado = 6;
    }),
    incidencias_forzarAbrirTicket: supervise('Se ha reabierto el ticket', 'puedoSupervisar', (ticket) => {
      ticket.idEstado = ticket.handler ? 2 : 1;
    }),
    incidencias_clonarTicket: supervise(
      'Se ha abierto otro ticket a partir de este',
      'puedoSupervisar',
      (ticket, call) => {
        const idPersona = int(call.raw.idPersonaClonar, 'idPersonaClonar');
        // Moves a person's report out of this ticket into one of their own. delete is false for
        // somebody who hadn't voted, which is refused. The flag is tested first, so without it no
        // vote is lost.
        if (!flag(call.raw.quitarReporte, 'quitarReporte') || !ticket.voters.delete(idPersona))
          wrongParam('idPersonaClonar');
        // The person becomes the author of the copy, which starts without handler or task so that
        // it can be assigned afresh. The text is already HTML and must not go through asHtml
        // again. Scope, section and files are the same objects as in the original.
        return file(call, { ...ticket, idPersona, isDuplicate: true, handler: undefined, idTarea: undefined });
      },
    ),
  },
};
