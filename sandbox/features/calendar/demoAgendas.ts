/*
 * Fills a new world with calendars and events for the demo accounts. Each event is a Row placed
 * relative to the day the world was created, and the function returned by writer turns it into a
 * stored event. seedAgendas first gives each person of TEAM an own agenda, then adds group
 * calendars, bookings and invitations, and last the events tied to a post. The activity and its
 * comments must already exist by then.
 */
import { DAY, HOUR } from '../../core/clock';
import type { World } from '../../core/world';
import { accounts } from '../../directory/accounts';
import { demoActivities } from '../activities/demoActivities';
import { ACTIVITY, activityById, COMMENT } from '../activities/model';
import { demoNets } from '../nets/demoNets';
import { notify } from '../notifications/ledger';
import { LOAN, noticeAbout } from './agenda';
import {
  addCalendar,
  addEvent,
  BY_EMAIL,
  CALENDAR_TYPES,
  dayOf,
  type Event,
  FOREVER,
  type Guest,
  groupCalendar,
  ownCalendar,
  wallOf,
} from './model';

export const PLACES = {
  studio: { ubicacion: 'Estudio Almendral, sala grande', latitud: 40.4262, longitud: -3.7005 },
  lake: { ubicacion: 'Casa del Lago, Sanabria', latitud: 42.1206, longitud: -6.7178 },
  market: { ubicacion: 'Mercado de abastos', latitud: 41.5034, longitud: -5.7443 },
};

const INVITATION_NOTICE = 29;
/**
 * The order counts for the bookings in seedShared, where the position in this list decides the
 * day.
 */
const TEAM = [accounts.manager, accounts.regular, accounts.developer].map(({ idPersona }) => idPersona);
const ROUTINE = [
  'Llamada con el cliente',
  'Revisión de planos',
  'Mediciones',
  'Visita de proveedor',
  'Presupuestos',
  'Comida de trabajo',
  'Selección de materiales',
];

const guests = (estado: Guest['estado'], ...ids: number[]) => ids.map((idPersona) => ({ idPersona, estado }));
/**
 * Each call makes its own `skipped` set, so that skipping a date of one event doesn't touch
 * another.
 */
const every = (freq: string, unidad = 1, until = FOREVER) => ({ freq, unidad, until, skipped: new Set<number>() });
const before = (cantidad: number, unidad = 'M', accion = 'DISPLAY') => ({ accion, unidad, cantidad });

/** Days from today, the hour, the hours that it lasts, the title and the rest. */
type Row = [days: number, hour: number, hours: number, titulo: string, fields?: Partial<Event>];

/**
 * Binds a person and a calendar, and returns a function that writes one Row at a time. Without a
 * calendar it writes to the person's own one.
 */
function writer(world: World, idPersona: number, { idCalendario } = ownCalendar(world, idPersona)) {
  const today = dayOf(wallOf(world.createdAt, 'Europe/Madrid'));
  return ([days, hour, hours, titulo, fields]: Row) => {
    // Row [1, 21, 5] starts tomorrow at 21:00 and ends at 2:00 the day after. Fractions work too:
    // hour 9.5 is half past nine.
    const start = today + days * DAY + hour * HOUR;
    // Events are created at least three days before the world: an event in 5 days gets -3, and one
    // from 40 days ago gets -43, so none is created after it begins.
    const createdAt = world.createdAt + Math.min(days - 3, -3) * DAY;
    // A row that starts at hour 0 and lasts whole days, such as 24 or 72 hours, becomes an all-day
    // event.
    const diaCompleto = hour === 0 && hours % 24 === 0;
    // `fields` is spread last so that a row can override what was computed, as the open-ended
    // event does with its `end`.
    return addEvent(world, {
      idPersona,
      idCalendario,
      titulo,
      start,
      end: start + hours * HOUR,
      diaCompleto,
      createdAt,
      ...fields,
    });
  };
}

/**
 * Writes a table of special cases, such as repeating, all-day and open-ended events, then routine
 * filler, then three extra calendars. The weekly meeting starts 63 days back, exactly nine weeks,
 * so that one falls on today.
 */
function seedOwn(world: World, idPersona: number) {
  // biome-ignore format: a table
  const rows: Row[] = [
    [-63, 9.5, 0.5, 'Reunión de equipo', { repeat: every('SEMANAL'), place: PLACES.studio, avisos: [before(10)] }],
    [0, 16, 1, 'Revisión de la semana', {
      descripcion: 'Repasamos <b>plazos y presupuesto</b>.<br>Traed las mediciones.', place: PLACES.studio, ocupado: true,
      avisos: [before(0), before(1, 'H', 'EMAIL')],
      guests: [...guests('ACEPTADO', 11), ...guests('PENDIENTE', 14), { idPersona: 13, estado: 'RECHAZADO', motivo: 'Estoy en obra' }, { idPersona: BY_EMAIL, email: 'cliente@casadellago.example', estado: 'PENDIENTE' }, ...guests('ACEPTADO', 16, 20)],
    }],
    [1, 21, 5, 'Cena de entrega', { place: { ubicacion: 'Restaurante El Puente' } }],
    [2, 9, 2, 'Formación en prevención', { avisos: [before(2, 'D')] }],
    [5, 0, 72, 'Feria de la construcción', { color: '#daa520' }],
    [8, 10, 49, 'Viaje a Sanabria', { place: PLACES.lake }],
    [12, 0, 24, 'Jornada de puertas abiertas'],
    [-2, 0, 24, 'Guardia de incidencias', { indefinido: true, end: Date.UTC(2101, 0, 1, 23, 59) }],
    [-40, 12, 1, 'Cierre contable', { repeat: every('MENSUAL') }],
  ];
  rows.forEach(writer(world, idPersona));
  for (let index = 0; index < 90; index++) {
    // Spreads the filler over days -55 to 64. As 37 and 120 share no factor, the 90 days are all
    // different; for person 11 they begin with -44, -7 and 30.
    const days = ((index * 37 + idPersona) % 120) - 55;
    // Leaves today and two days on each side free of filler, so that the written rows stand out
    // there.
    if (Math.abs(days) > 2)
      writer(world, idPersona)([days, 10 + (index % 8), 1, ROUTINE[index % ROUTINE.length] ?? '']);
  }

  // Ten ids are set aside for each person: number 4 of person 11 is 1000114. A number above 9
  // would run into the next person's range.
  const custom = (number: number, nombre: string, color: string) =>
    addCalendar(world, {
      idCalendario: 1_000_000 + idPersona * 10 + number,
      idPersona,
      nombre,
      color,
      type: CALENDAR_TYPES.personal,
      removable: true,
    });
  writer(
    world,
    idPersona,
    custom(4, 'Familia', '#dc143c'),
  )([3, 18, 2, 'Cumpleaños de Vera', { repeat: every('ANUAL') }]);
  writer(world, idPersona, custom(5, 'Ideas', ''))([4, 8, 1, 'Croquis del patio']);
  const hidden = custom(6, 'Archivo 2024', '#483d8b');
  // Hidden by its own owner, so its event is stored but agendaOf leaves it out.
  hidden.hiddenBy.add(idPersona);
  writer(world, idPersona, hidden)([0, 7, 1, 'Nota archivada']);
}

function seedShared(world: World) {
  // Makes the whole TEAM follow a group's calendar, without which myCalendars wouldn't list it for
  // those who don't own it.
  const followed = (idRed: number, idGrupo: number) => {
    const calendar = groupCalendar(world, idRed, idGrupo);
    for (const idPersona of TEAM) calendar.followers.add(idPersona);
    return calendar;
  };
  writer(world, 11, followed(demoNets.lake, 2))([0, 11, 1.5, 'Entrega del proyecto básico', { place: PLACES.lake }]);
  writer(
    world,
    13,
    followed(demoNets.market, 2),
  )([-27, 8, 1, 'Visita de obra', { repeat: every('SEMANAL', 2), place: PLACES.market }]);
  // Unlike the others, this calendar isn't passed through `followed`, so TEAM isn't made to follow
  // it here.
  writer(world, 14, groupCalendar(world, demoNets.lake, 4))([0, 13, 1, 'Cálculo de la cubierta']);
  for (const [index, idPersona] of TEAM.entries()) {
    const booking = { idEstadoPrestamo: LOAN.onTime, guests: guests('ACEPTADO', idPersona) };
    // One booking for each person, on days 1, 2 and 3, so that those of the same room don't
    // overlap.
    writer(world, idPersona, followed(demoNets.warehouse, 2))([index + 1, 12, 2, 'Sala Almendro', booking]);
  }

  // These events lie in the calendar of person 12, so TEAM gets them through `guests`. The refused
  // one still appears in agendaOf but not in upcomingEvents.
  const invite = writer(world, 12);
  invite([0, 18, 1, 'Bienvenida a Alba', { guests: guests('ACEPTADO', ...TEAM) }]);
  invite([0, 19, 1, 'Torneo de pádel', { guests: guests('RECHAZADO', ...TEAM) }]);
  const pending = invite([
    4,
    10,
    1,
    'Evaluación anual',
    { guests: guests('PENDIENTE', ...TEAM), avisos: [before(15)] },
  ]);
  // It collides with the invitation, so that accepting asks first.
  writer(world, accounts.manager.idPersona)([4, 10, 1, 'Llamada con el banco', { ocupado: true }]);
  // noticeAbout needs the stored event, because the notice's id joins its calendar id and event
  // id. That is why `pending` is kept from the call above.
  const notice = { idTipoNotificaciones: INVITATION_NOTICE, ...noticeAbout(pending), idPersonaEmite: 12 };
  notify(world, [accounts.manager.idPersona], { ...notice, fecha: world.createdAt - 2 * HOUR });
}

function seedPosts(world: World) {
  const { idActividad, comments } = activityById(world, demoActivities.sixty);
  const { idPersona } = accounts.manager;
  // Events that belong to posts go to the person's 'activities' calendar, not to the personal one.
  const write = writer(world, idPersona, ownCalendar(world, idPersona, 'activities'));
  // QuelvaData.id must be the same string that eventsOfPost compares: the activity's id alone
  // here, and that id, a colon and the comment's id in the next event.
  write([6, 12, 1.5, 'Puesta en común', { QuelvaData: { idEntidad: ACTIVITY, id: String(idActividad) } }]);
  write([
    7,
    17,
    1,
    'Llamada de seguimiento',
    { QuelvaData: { idEntidad: COMMENT, id: `${idActividad}:${comments.at(-1)?.idComentario}` } },
  ]);
}

export function seedAgendas(world: World) {
  for (const idPersona of TEAM) seedOwn(world, idPersona);
  seedShared(world);
  seedPosts(world);
}

/** For the benchmark: that many more events, spread evenly over the months around today. */
export function growAgenda(world: World, idPersona: number, count: number) {
  const write = writer(world, idPersona);
  for (let index = 0; index < count; index++) {
    // With a count of 280 there are two events a day, from day -70 to day 69, at hours 8 to 17. A
    // count of 0 writes nothing.
    write([Math.floor((index * 140) / count) - 70, 8 + (index % 10), 1, `Cita ${index + 1}`]);
  }
}
