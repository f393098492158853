import { defineSlice } from '@/core/store/defineSlice';

export interface WorkAreasState {
  workAreas: unknown[] | null;
  typesWorkAreas: unknown[] | null;
  workAreasBoards: Record<string, unknown>;
}

const initial: WorkAreasState = { workAreas: null, typesWorkAreas: null, workAreasBoards: {} };

export const workAreasSlice = defineSlice(initial, 'WORK_AREAS_RESET', {});
