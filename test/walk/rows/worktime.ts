/*
 * Opens the working time screens, taking the chronometer they need from the sandbox's list. The
 * notes screen opens over the plain times stop.
 */
import type { ChronometerRecord } from '@/features/worktime/records';
import { demoActivities } from '../../../sandbox/features/activities/demoActivities';
import type { Rows, Scene } from '../row';

async function firstTime({ ask }: Scene) {
  const { arrayCronometros } = await ask<{ arrayCronometros: [ChronometerRecord] }>('tiempo_getCronometros', {
    activos: 1,
  });
  // Prefers a chronometer with notes, which the notes screen is about, and falls back to the first
  // when none has any.
  return arrayCronometros.find(({ tieneNotas }) => tieneNotas) ?? arrayCronometros[0];
}

export const worktime = {
  times: [{}, { variant: 'thread', params: () => ({ idActividad: demoActivities.two, allUsers: true, paginando: 1 }) }],
  timesIntervals: { params: async (scene) => ({ cronometro: await firstTime(scene) }) },
  timesEditInterval: {
    async params(scene) {
      // Renames nombre to timeName and passes only the first interval, which is undefined when the
      // record has no intervals.
      const { idCronometro, nombre: timeName, intervals } = await firstTime(scene);
      return { idCronometro, timeName, interval: intervals?.[0] };
    },
  },
  timeNotes: { over: 'times', params: async (scene) => ({ idCronometro: (await firstTime(scene)).idCronometro }) },
  newTime: {},
  schedules: {},
  newSchedule: {
    params: () => ({
      schedule: {
        idDDHorario: 3,
        nombre: 'Oficina',
        diasSemana: [0, 1, 2, 3, 4],
        horaInicio: '08:30',
        horaFin: '17:30',
      },
    }),
  },
} satisfies Rows;
