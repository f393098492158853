import type { Id } from '@/core/utils/sameId';
import { callServer } from '@/service/callServer';
import type { ChronometerRecord } from './records';
import { timesSlice } from './timesSlice';

type Wanted = { activos?: boolean; paginando?: 0 | 1; idOffset?: Id };

export const getTimes = ({ activos, paginando = 0, idOffset }: Wanted = {}) =>
  callServer<{ arrayCronometros?: ChronometerRecord[]; paginacion?: { idOffset?: Id } } | null>(
    'tiempo_getCronometros',
    { activos, paginando, idOffset },
    { store: (data) => timesSlice.actions.TIMES_GET_TIMES({ times: data?.arrayCronometros ?? [], idOffset }) },
  );
