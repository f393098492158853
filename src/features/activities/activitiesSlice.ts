import { defineSlice } from '@/core/store/defineSlice';

export interface ActivitiesState {
  activities: Record<string, unknown>;
  activitiesByView: Record<string, number[]>;
  isFinal?: boolean;
  error: string | null;
  activityWithId: number | null;
  activitiesEncryptPassword: Record<string, string>;
}

const initial: ActivitiesState = {
  activities: {},
  activitiesByView: {},
  error: null,
  activityWithId: null,
  activitiesEncryptPassword: {},
};

export const activitiesSlice = defineSlice(initial, 'ACTIVITIES_RESET', {});
