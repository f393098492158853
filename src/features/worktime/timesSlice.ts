import { defineSlice } from '@/core/store/defineSlice';
import type { Id } from '@/core/utils/sameId';
import type { ChronometerRecord } from './records';

interface TimesState {
  /** Every chronometer held, once, by its id. */
  timesObj: Record<string, ChronometerRecord>;
  /** The person's own list, in the server's order. */
  times: Id[];
}

const initial: TimesState = { timesObj: {}, times: [] };

export const timesSlice = defineSlice(initial, 'TIMES_RESET', {
  TIMES_GET_TIMES: (state, { times, idOffset }: { times: ChronometerRecord[]; idOffset?: Id }) => {
    const fetched = times.map((time) => [time.idCronometro, { ...time, updatedAt: Date.now() }] as const);
    return {
      timesObj: { ...state.timesObj, ...Object.fromEntries(fetched) },
      times: [...(idOffset ? state.times : []), ...times.map((time) => time.idCronometro)],
    };
  },
});

export const hasRunningTime = ({ times }: { times: TimesState }) =>
  Object.values(times.timesObj).some((time) => time.activo);
