import { formatTime, HOUR, MINUTE } from '../core/clock';
import { type Feature, method } from '../core/feature';
import { flag } from '../core/params';
import { defineState } from '../core/world';
import { accounts } from '../directory/accounts';

/** `duration` is the seconds of the finished runs; a running one has `startedAt`. */
type Chronometer = { idCronometro: number; idPersona: number; nombre: string; duration: number; startedAt?: number };

const stored = defineState(({ createdAt }): Chronometer[] => {
  const [manager, regular] = [accounts.manager.idPersona, accounts.regular.idPersona];
  return [
    {
      idCronometro: 1,
      idPersona: manager,
      nombre: 'Presupuesto anual',
      duration: 5400,
      startedAt: createdAt - 25 * MINUTE,
    },
    { idCronometro: 2, idPersona: manager, nombre: 'Entrevistas', duration: (2 * HOUR) / 1000 },
    { idCronometro: 3, idPersona: regular, nombre: 'Visita de obra', duration: 2700 },
  ];
});

export const chronometers: Feature = {
  methods: {
    tiempo_getCronometros: method({ activos: flag }, ({ world, me }, { activos }) => ({
      arrayCronometros: stored(world)
        .filter(({ idPersona, startedAt }) => idPersona === me.idPersona && (!activos || startedAt))
        .map(({ startedAt, ...chronometer }) => ({
          ...chronometer,
          activo: !!startedAt,
          startedAt: startedAt ? formatTime(startedAt, me.timeZone) : null,
          QuelvaData: { idEntidad: 0 },
        })),
    })),
  },
};
