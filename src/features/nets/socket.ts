/*
 * Turns the server's messages about unattended processes into progress percentages in the store.
 */
import type { Id } from '@/core/utils/sameId';
import { defineHandler, type SocketHandler } from '@/service/socket/defineHandler';
import { unattendedProcessSlice } from './unattendedProcessSlice';

type Progress = { idDesatendido: Id; progreso?: number };

const reaches =
  (percent: (data: Progress) => number): SocketHandler<Progress> =>
  ({ data }, _state, dispatch) => {
    if (data)
      dispatch(unattendedProcessSlice.actions.UNATTENDED_PROCESS_PROGRESS({ ...data, progreso: percent(data) }));
  };

/**
 * An absent or unreadable progreso counts as 0, and 140 is cut to 100. A result means 100 whatever
 * progreso says.
 */
export const manageUnattendedProcessMessages = defineHandler('Desatendido', {
  progreso: reaches(({ progreso }) => Math.min(100, Number(progreso) || 0)),
  resultado: reaches(() => 100),
});
