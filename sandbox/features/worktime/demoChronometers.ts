/*
 * Builds the demo chronometers of a world by arithmetic on indexes, without randomness, so the
 * same creation time gives the same data. One function generates a person's finished work
 * backwards from the world's creation. The other calls it for several persons, then alters single
 * entries by position, so that some run and some belong to an activity, a task or a comment. Those
 * positions and the id ranges depend on the counts passed in.
 */
import { DAY, HOUR, MINUTE } from '../../core/clock';
import type { World } from '../../core/world';
import { accounts } from '../../directory/accounts';

export type Interval = { id: number; startedAt: number; stoppedAt: number; manual?: boolean; changes: unknown[] };
export type Tie = { idTarea?: number; idActividad?: number; idComentario?: string };

export type Chronometer = Tie & {
  idCronometro: number;
  idPersona: number;
  nombre: string;
  createdAt: number;
  /** Set while it runs. */
  startedAt?: number;
  intervals: Interval[];
  /** By `idNota`. */
  notes: Map<string, { text: string; updatedAt: number }>;
};

// biome-ignore format: a table
const WORK = [
  'Presupuesto anual', 'Entrevistas', 'Visita de obra', 'Revisión de planos', 'Mediciones', 'Reunión con el cliente',
  'Memoria de calidades', 'Certificación mensual', 'Llamadas a proveedores', 'Licencia de obra', 'Formación',
  'Correo y gestiones', 'Concurso de la biblioteca',
];

const PLACES = ['', ' · Casa Olivar', ' · Mercado de San Blas', ' · Hotel Miramar', ' · Colegio Los Pinos'];

/** Three weeks of somebody's work, the latest first. */
export function workedChronometers(world: World, idPersona: number, count: number, firstId: number): Chronometer[] {
  return Array.from({ length: count }, (_, index) => {
    const idCronometro = firstId + index;
    // With a count of 60, index 3 stops 40 minutes and floor(63 / 60) = 1 day before the world's
    // creation, and index 59 reaches back 20 days.
    const lastStop = world.createdAt - 40 * MINUTE - Math.floor((index * 21) / count) * DAY - (index % 3) * 2 * HOUR;
    const runs = 1 + ((index + 2) % 3);
    const intervals = Array.from({ length: runs }, (_, run): Interval => {
      const stoppedAt = lastStop - (runs - 1 - run) * DAY;
      // A run lasts 17 to 96 minutes plus up to 59 seconds, so runs that end a day apart cannot
      // overlap.
      const startedAt = stoppedAt - (17 + ((index * 13 + run * 29) % 80)) * MINUTE - ((index * 7 + run) % 60) * 1000;
      const changes = run === 1 && index % 2 === 0 ? [{ at: stoppedAt + HOUR }] : [];
      // There are at most three runs, so ten ids per chronometer keep interval ids from colliding.
      return { id: idCronometro * 10 + run, startedAt, stoppedAt, manual: run === 0 && index % 3 === 0, changes };
    });
    const notes: Chronometer['notes'] = new Map();
    if (index % 5 === 0) {
      notes.set('@global@', { text: 'Horas facturables. Falta cerrar el último capítulo.', updatedAt: lastStop });
      notes.set(String(idCronometro * 10), { text: 'Primera revisión con Álvaro.', updatedAt: lastStop });
    }
    // Thirteen names times five places give 65 titles before one repeats; index 13 is the first
    // with a place.
    const nombre = `${WORK[index % WORK.length]}${PLACES[Math.floor(index / WORK.length) % PLACES.length]}`;
    return { idCronometro, idPersona, nombre, createdAt: lastStop - runs * DAY, intervals, notes };
  });
}

export function demoChronometers(world: World): Chronometer[] {
  const managers = workedChronometers(world, accounts.manager.idPersona, 60, 1);
  // They start 25 and 8 minutes before the world's creation, later than their last finished run,
  // which ended at least 40 minutes before it.
  for (const [index, running] of managers.slice(0, 2).entries())
    running.startedAt = world.createdAt - (25 - 17 * index) * MINUTE;
  const unused = { idCronometro: 61, nombre: 'Plan de formación', createdAt: world.createdAt - HOUR, intervals: [] };
  const regulars = workedChronometers(world, accounts.regular.idPersona, 6, 101);
  const [colleagues] = workedChronometers(world, 11, 1, 201);
  const thread = { idActividad: 2, nombre: 'Licencia de la Casa del Lago' };
  Object.assign(managers[2] ?? {}, thread);
  // Later sources win, so this nombre replaces the one from thread.
  Object.assign(managers[4] ?? {}, thread, { idComentario: '2:1', nombre: 'Respuesta al ayuntamiento' });
  Object.assign(managers[3] ?? {}, { idTarea: 1 });
  return [
    ...(colleagues ? [{ ...colleagues, ...thread, startedAt: world.createdAt - 50 * MINUTE }] : []),
    ...managers,
    { ...unused, idPersona: accounts.manager.idPersona, notes: new Map() },
    ...regulars,
  ];
}
