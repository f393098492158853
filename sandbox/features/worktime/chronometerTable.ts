import { defineState, type World } from '../../core/world';
import { type Chronometer, demoChronometers, type Tie, workedChronometers } from './demoChronometers';

export const chronometerTable = defineState(
  (world) => new Map(demoChronometers(world).map((time): [number, Chronometer] => [time.idCronometro, time])),
);

export const isTiedTo = (time: Tie, { idTarea, idActividad, idComentario }: Tie) =>
  time.idTarea === idTarea && time.idActividad === idActividad && time.idComentario === idComentario;

/** `idsMisCronometros` of a task, an activity or a comment: newest first. */
export const idsOfChronometers = (world: World, idPersona: number, tie: Tie) =>
  [...chronometerTable(world).values()]
    .filter((time) => time.idPersona === idPersona && isTiedTo(time, tie))
    .map(({ idCronometro }) => idCronometro)
    .reverse();

/** For the benchmark: that many on one activity, the first ten of them running. */
export function growChronometers(world: World, idPersona: number, idActividad: number, count: number) {
  for (const [index, time] of workedChronometers(world, idPersona, count, 10_000).entries()) {
    const startedAt = index < 10 ? world.createdAt : undefined;
    chronometerTable(world).set(time.idCronometro, { ...time, idActividad, startedAt });
  }
}
