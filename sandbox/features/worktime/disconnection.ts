/*
 * Keeps people's working-hour schedules and switches a person between their usual state and the
 * disconnected one as the hours pass. The methods edit or assign a schedule, copy it into the
 * person's record, and then let the same routine that the tick runs apply the change at once. That
 * routine compares the present minute with the hours in force and any postponement, pushes notices
 * on a change, and otherwise counts down to the next one. The watch kept for each followed person
 * carries the postponement and the last notice between ticks.
 */
import { DAY, formatTime, MINUTE } from '../../core/clock';
import { type Call, type Feature, method } from '../../core/feature';
import { int, ints, optional, type Reader, text, title, wrongParam } from '../../core/params';
import { pusher } from '../../core/push';
import { refuse } from '../../core/refusal';
import { defineState, type World } from '../../core/world';
import { accounts } from '../../directory/accounts';
import { acquaintancesOf } from '../../directory/memberships';
import type { Person } from '../../directory/person';
import { personById } from '../../directory/persons';

type Schedule = {
  idDDHorario: number;
  idPersona: number;
  nombre: string;
  diasSemana: number[];
  horaInicio: string;
  horaFin: string;
};

const DISCONNECTED = 5;
const WARNING_MINUTES = 30;
/**
 * Days count from Monday as 0. Several schedules share this array, which holds because an update
 * replaces diasSemana and does not alter the array in place.
 */
const WEEKDAYS = [0, 1, 2, 3, 4];

export const schedules = defineState((): Schedule[] => {
  const [manager, regular] = [accounts.manager.idPersona, accounts.regular.idPersona];
  const rows: [number, string, number[], string, string][] = [
    [regular, 'Siempre disponible', [...WEEKDAYS, 5, 6], '00:00', '00:00'],
    [regular, 'Oficina', WEEKDAYS, '08:00', '15:00'],
    [manager, 'Oficina', WEEKDAYS, '08:30', '17:30'],
    [manager, 'Guardia de noche', [0, 2, 4], '22:00', '06:00'],
    [manager, 'Fin de semana', [5, 6], '00:00', '00:00'],
  ];
  // Ids follow the order of the rows, and the seed puts the first row in force for the regular
  // account, so that row has to stay first.
  return rows.map(([idPersona, nombre, diasSemana, horaInicio, horaFin], index) => ({
    idDDHorario: index + 1,
    idPersona,
    nombre,
    diasSemana,
    horaInicio,
    horaFin,
  }));
});

/** By person: until when the disconnection is put off, and the last notice sent, so that none comes twice. */
const watches = defineState(() => new Map<number, { postponedUntil?: number; told?: string }>());

/**
 * Creates the watch on first use, and that is what enrols a person in the tick, which goes through
 * the keys of this map.
 */
function watchOf(world: World, { idPersona }: Person) {
  const watch = watches(world).get(idPersona) ?? {};
  watches(world).set(idPersona, watch);
  return watch;
}

const minutesOf = (hour: string) => Number(hour.slice(0, 2)) * 60 + Number(hour.slice(3, 5));

/** The minute of the week on the person's wall, from Monday's midnight. */
function minuteOfWeek(now: number, timeZone: string) {
  // The date is turned round into year-month-day, which Date reads as UTC, so the host's own time
  // zone cannot shift the weekday. Sunday, 0 in JavaScript, becomes 6: a Wednesday at 10:15 gives
  // 2 * 1440 + 615 = 3495.
  const [date = '', hour = ''] = formatTime(now, timeZone).split(' ');
  const weekday = (new Date(date.split('/').reverse().join('-')).getUTCDay() + 6) % 7;
  return weekday * 1440 + minutesOf(hour);
}

/** An end that is not after the start lies in the next day. */
function covers({ diasSemana, horaInicio, horaFin }: Schedule, minute: number) {
  // From 22:00 to 06:00 is (360 - 1320 + 1440) % 1440 = 480 minutes. Equal hours give 0, which
  // stands for the whole day, 1440.
  const length = (minutesOf(horaFin) - minutesOf(horaInicio) + 1440) % 1440 || 1440;
  // Measures the time since each start modulo the week's 10,080 minutes, so a Sunday night shift
  // runs on into Monday. Tuesday 05:00 is 420 minutes after Monday 22:00, inside a shift of 480;
  // the end minute itself is outside.
  return diasSemana.some((day) => (minute - day * 1440 - minutesOf(horaInicio) + 10_080) % 10_080 < length);
}

/** Disconnects or reconnects the person as their schedule says, and warns them beforehand. */
function follow(world: World, person: Person) {
  const { idPersona, desconexionDigital: own, estado } = person;
  const schedule = schedules(world).find(({ idDDHorario }) => idDDHorario === own.idDDHorario);
  const watch = watchOf(world, person);
  const now = world.clock.now();
  const minute = minuteOfWeek(now, person.timeZone);
  // Without a schedule a person is at work at any hour, and a postponement counts as working time
  // until it runs out.
  const worksIn = (minutes: number) =>
    !schedule || covers(schedule, minute + minutes) || now + minutes * MINUTE < (watch.postponedUntil ?? 0);
  const send = (to: Iterable<number>, subtipo: string, more = {}) =>
    pusher(world).toPersons(to, { tipo: 'desconexionDigital', subtipo, data: { idPersona, ...more } });

  const works = worksIn(0);
  own.pospuesta = now < (watch.postponedUntil ?? 0);
  if (works !== own.estaEnHorarioLaboral) {
    own.estaEnHorarioLaboral = works;
    // Someone whose present and previous states are both the disconnected one stays in it, without
    // notices. The flag above is already updated, so the next tick does not come back to this
    // change.
    const forced = estado.idEstadoPersona === DISCONNECTED && estado.idEstadoPrevio === DISCONNECTED;
    if (forced) return;
    // Disconnecting stores the present state and reconnecting restores it: 3 with previous 0
    // becomes 5 with previous 3, then 3 with previous 0 again.
    person.estado = {
      idEstadoPersona: works ? estado.idEstadoPrevio : DISCONNECTED,
      idEstadoPrevio: works ? 0 : estado.idEstadoPersona,
    };
    send([idPersona], works ? 'avisoConectado' : 'avisoDesconectado', { minutosFaltan: 0 });
    send(acquaintancesOf(world, idPersona), works ? 'conectado' : 'desconectado');
    return;
  }
  // Looks for the first minute, up to 30 ahead, at which the answer changes. Minute 0 never
  // matches, so the result is 1 to 30, or -1 when no change is near.
  const minutosFaltan = Array.from({ length: WARNING_MINUTES + 1 }).findIndex((_, ahead) => worksIn(ahead) !== works);
  const subtipo = works ? 'avisoDesconectado' : 'avisoConectado';
  const notice = `${subtipo} ${minutosFaltan}`;
  // The tick comes several times a minute, but the text of the notice changes once a minute: at
  // 17:10, with an end at 17:30, "avisoDesconectado 20" goes out once.
  if (minutosFaltan > 0 && watch.told !== notice) send([idPersona], subtipo, { minutosFaltan });
  watch.told = notice;
}

const record = ({ me }: Call, { idPersona: _, ...schedule }: Schedule) => ({
  ...schedule,
  esHorarioSeleccionado: schedule.idDDHorario === me.desconexionDigital.idDDHorario,
});

/**
 * Both ids must name the same schedule, and one that belongs to somebody else is refused with the
 * same words as one that does not exist.
 */
function ownSchedule({ world, me }: Call, ids: { idDDHorario: number; idHorario: number }) {
  const found = schedules(world).find(
    ({ idDDHorario }) => idDDHorario === ids.idDDHorario && idDDHorario === ids.idHorario,
  );
  return found?.idPersona === me.idPersona ? found : refuse('No existe el horario');
}

/**
 * Copies the schedule's name and hours into the person, so a later edit has to call this again.
 * The two flags carry over because follow needs the old estaEnHorarioLaboral to notice a change;
 * without a schedule the other fields become undefined.
 */
function putInForce(person: Person, schedule?: Schedule) {
  const { pospuesta, estaEnHorarioLaboral } = person.desconexionDigital;
  const { idDDHorario, nombre, horaInicio, horaFin } = schedule ?? {};
  person.desconexionDigital = { pospuesta, estaEnHorarioLaboral, idDDHorario, nombre, horaInicio, horaFin };
}

/**
 * Insists on two digits on either side of the colon, since minutesOf cuts the text at fixed
 * positions.
 */
const hour: Reader<string> = (value, name) =>
  /^\d\d:\d\d$/.test(text(value, name)) ? String(value) : wrongParam(name);

const IDS = { idDDHorario: int, idHorario: int };
const FIELDS = { nombre: title, diasSemana: ints, horaInicio: hour, horaFin: hour };

export const disconnection: Feature = {
  seed: (world) => putInForce(personById(world, accounts.regular.idPersona), schedules(world)[0]),
  onTick(world) {
    for (const idPersona of watches(world).keys()) follow(world, personById(world, idPersona));
  },
  methods: {
    desconexionDigital_getHorarios: method({}, (call) => ({
      arrayHorarios: schedules(call.world)
        .filter(({ idPersona }) => idPersona === call.me.idPersona)
        .map((schedule) => record(call, schedule)),
    })),

    desconexionDigital_addHorario: method(FIELDS, (call, fields) => {
      const schedule = { idDDHorario: call.world.newId(), idPersona: call.me.idPersona, ...fields };
      schedules(call.world).push(schedule);
      return { horario: record(call, schedule) };
    }),

    desconexionDigital_updateHorario: method({ ...IDS, ...FIELDS }, (call, { idHorario, ...fields }) => {
      // Writes into the stored schedule itself. idHorario is taken out of the fields first, so
      // that it is not saved as a property.
      const schedule = Object.assign(ownSchedule(call, { ...fields, idHorario }), fields);
      if (record(call, schedule).esHorarioSeleccionado) putInForce(call.me, schedule);
      follow(call.world, call.me);
      return { horario: record(call, schedule) };
    }),

    desconexionDigital_delHorario: method(IDS, (call, ids) => {
      const schedule = ownSchedule(call, ids);
      // Has to come before the removal: a person's record may not point to a deleted schedule,
      // which follow would take for having none.
      if (record(call, schedule).esHorarioSeleccionado) refuse('El horario está asignado');
      schedules(call.world).splice(schedules(call.world).indexOf(schedule), 1);
    }),

    desconexionDigital_asignarHorario: method(IDS, (call, ids) => {
      putInForce(call.me, ownSchedule(call, ids));
      follow(call.world, call.me);
    }),

    desconexionDigital_desasignarHorarios: method({}, ({ world, me }) => {
      putInForce(me);
      follow(world, me);
    }),

    desconexionDigital_posponerHorario: method({ tiempo: optional(int) }, ({ world, me, push }, { tiempo }) => {
      const now = world.clock.now();
      const watch = watchOf(world, me);
      // The last notice holds the minutes left, or -1 when no change was near, which counts as 0.
      // After "avisoDesconectado 20", a tiempo of 30 postpones until 50 minutes from now, half an
      // hour past the scheduled end.
      const minutesLeft = Math.max(0, Number(watch.told?.split(' ')[1] ?? 0));
      // Without tiempo the postponement lasts until the person's own midnight: at 17:10 that is
      // 1440 - 1030 = 410 minutes.
      const restOfDay = DAY - (minuteOfWeek(now, me.timeZone) % 1440) * MINUTE;
      watch.postponedUntil = now + (tiempo ? (minutesLeft + tiempo) * MINUTE : restOfDay);
      push.toPerson(me.idPersona, {
        tipo: 'desconexionDigital',
        subtipo: 'posponer',
        data: { idPersona: me.idPersona },
      });
      // Applies the postponement now, so a person already disconnected is reconnected without
      // waiting for the tick.
      follow(world, me);
    }),
  },
};
