/*
 * Describes the actions that change scopes and tickets as rows for testLostAnswers, run against
 * one app on a sandbox. In a row, `press` builds the action and `held` reads the outcome from the
 * sandbox's world, not from the app's store. `open` gives the readings that come before the press,
 * and may first prepare the world. Defaults for `open` and `who` are filled in at the end, where
 * the rows are put together.
 */
import { type LostAnswer, testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import { demoScopes, demoTickets } from '../../../sandbox/features/incidences/demoTickets';
import { allScopes, allTickets, PRIVATE, type Scope, type Ticket } from '../../../sandbox/features/incidences/model';
import * as scopes from './actions/scopes';
import * as tickets from './actions/tickets';

const app = await appOnSandbox();

const idTicket = demoTickets.printer;
const idAmbito = demoScopes.computing;
/**
 * Turns a reading into a number, so a yes or no and a size compare alike: true gives 1, false 0,
 * and a missing ticket NaN. The ticket is looked up at each call, so what the press changed is
 * seen.
 */
const inTicket = (count: (ticket: Ticket) => unknown) => async () => {
  const ticket = allTickets(app.sandbox.world).get(idTicket);
  return Number(ticket && count(ticket));
};
const inScope = (count: (scope: Scope) => unknown) => async () => {
  const scope = allScopes(app.sandbox.world).find((one) => one.idAmbito === idAmbito);
  return Number(scope && count(scope));
};

/**
 * `gravedades` is written as name:weight pairs with the heaviest first, the text that
 * writeClassifications gives for the names Urgente and Normal.
 */
const fields = {
  nombre: 'Limpieza',
  descripcion: 'Avisos de limpieza',
  resumen: 'LI',
  bgColor: '#1479BB',
  fgColor: '#ffffff',
  gravedades: 'Urgente:2,Normal:1',
  idPrivacidad: 2,
  visibilidadPorDefecto: -111000,
};
/**
 * The section's id is derived from the scope's, and the row for another organisation repeats the
 * sum, so both must change together.
 */
const ticket = {
  idAmbito,
  idSeccion: idAmbito * 10,
  titulo: 'No hay tóner',
  texto: 'En la segunda planta',
  fechaHora: '01/12/2026 10:00',
  gravedad: 1,
};
const openTicket = () => [tickets.getIncidenceById({ idTicket })];

const onScope: LostAnswer[] = [
  {
    method: 'incidencias_addAmbito',
    makes: true,
    press: () => scopes.addScope(fields),
    held: async () => allScopes(app.sandbox.world),
  },
  {
    method: 'incidencias_updateAmbito',
    // The weight of -1 asks for Leve to be removed, while the other two stay with weights 2 and 1.
    press: () => scopes.updateScope({ ...fields, idAmbito, gravedades: 'Urgente:2,Normal:1,Leve:-1' }),
    held: inScope(({ nombre }) => nombre === 'Limpieza'),
  },
  {
    method: 'incidencias_archivarAmbito',
    press: () => scopes.archiveScope({ idAmbito }),
    held: inScope(({ archived }) => !!archived),
  },
  {
    method: 'incidencias_desuscribirAmbito',
    press: () => scopes.subscribeUnsubscribeScope({ idAmbito, suscribir: false }),
    held: inScope(({ muted }) => muted.size),
  },
  {
    method: 'incidencias_editarSeccionesDeAmbito',
    // Only an addition is sent, so the number of sections is enough to show whether it took
    // effect.
    press: () =>
      scopes.editScopeSection({
        idAmbito,
        seccionesParaAnadir: [{ nombre: 'Tóner', resumen: 'TO' }],
        seccionesParaEditar: [],
        seccionesParaEliminar: [],
      }),
    held: inScope(({ sections }) => sections.length),
  },
  {
    method: 'incidencias_setSupervisores',
    press: () => scopes.addSupervisorsScope({ idAmbito, idsPersonas: [14] }),
    held: inScope(({ supervisors }) => supervisors.size),
  },
];

const onTicket: LostAnswer[] = [
  {
    method: 'incidencias_comentarTicket',
    makes: true,
    press: () => tickets.addIncidenceComment({ idTicket, texto: 'Pon <nombre> y &lt;b&gt;' }),
    held: inTicket(({ comments }) => comments.length),
  },
  {
    method: 'incidencias_updateTicket',
    press: () => tickets.updateIncidence({ idTicket, idVisibilidad: 2 }),
    held: inTicket(({ visibilidad }) => visibilidad === 2),
  },
  {
    method: 'incidencias_masUno',
    who: 'developer',
    press: () => tickets.voteIncidence({ idTicket, addVote: true }),
    held: inTicket(({ voters }) => voters.size),
  },
  {
    method: 'incidencias_menosUno',
    name: 'of a private ticket',
    who: 'developer',
    // A vote can only be taken back if there is one, so the world is given a voter first. This
    // comes before the actions are returned, so the reading of the ticket already finds the vote
    // and the private visibility.
    open() {
      const ticket = allTickets(app.sandbox.world).get(idTicket);
      ticket?.voters.add(6);
      Object.assign(ticket ?? {}, { visibilidad: PRIVATE });
      return openTicket();
    },
    press: () => tickets.voteIncidence({ idTicket, addVote: false }),
    held: inTicket(({ voters }) => voters.size),
  },
  {
    method: 'incidencias_asignarTicket',
    press: () => tickets.assignIncidence({ idTicket }),
    held: inTicket(({ handler }) => !!handler),
  },
  {
    method: 'incidencias_desasignarTicket',
    // Gives the ticket a handler before it is read, so there is one to remove and `held` starts
    // from 1.
    open() {
      Object.assign(allTickets(app.sandbox.world).get(idTicket) ?? {}, { handler: { idPersona: 1, since: 0 } });
      return openTicket();
    },
    press: () => tickets.unassignIncidence({ idTicket }),
    held: inTicket(({ handler }) => !!handler),
  },
  {
    method: 'incidencias_forzarCerrarTicket',
    press: () => tickets.forceCloseIncidence({ idTicket }),
    held: inTicket(({ idEstado }) => idEstado === 6),
  },
  {
    method: 'incidencias_clonarTicket',
    // The voter comes from the store, since the list of voters is there only after the full
    // reading made by `open`. Without a voter the id falls back to 0.
    press: (state) => {
      const [voter] = state.incidences.incidences[idTicket]?.personasHanVotado ?? [];
      return tickets.cloneIncidence({ idTicket, idPersonaClonar: voter?.idPersona ?? 0 });
    },
    held: async () => allTickets(app.sandbox.world).size,
  },
  {
    method: 'incidencias_addTarea',
    press: () => tickets.addTaskIncidence({ idTicket, automatica: true }),
    held: inTicket(({ idTarea }) => !!idTarea),
  },
];

/**
 * Shared by two rows: one files within the usual scope, the other overrides the name, the opening
 * and the press.
 */
const filing: LostAnswer = {
  method: 'incidencias_addTicket',
  makes: true,
  press: () => tickets.addTicket(ticket),
  held: async () => allTickets(app.sandbox.world).size,
};

// The defaults stand before the spread, so a row's own value wins: the vote rows stay with the
// developer while rows without `who` get the manager. Likewise, the rows that prepare the world
// keep their own `open`.
testLostAnswers(
  app,
  [
    ...onScope.map((row) => ({ open: () => [scopes.getScopes()], ...row })),
    filing,
    {
      ...filing,
      name: 'for another organisation',
      open: () => [scopes.getScopes()],
      press: () => tickets.addTicket({ ...ticket, idAmbito: demoScopes.marea, idSeccion: demoScopes.marea * 10 }),
    },
    ...onTicket.map((row) => ({ open: openTicket, ...row })),
  ].map((row): LostAnswer => ({ who: 'manager', ...row })),
);
