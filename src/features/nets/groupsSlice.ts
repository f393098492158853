import { defineSlice } from '@/core/store/defineSlice';

export interface GroupsState {
  groups: Record<string, unknown[]> | null;
  groupsToCalendar: Record<string, unknown[]> | null;
  error: string | null;
  netGroupMembers: Record<string, unknown[]> | null;
  netGroupByUser: Record<string, unknown> | null;
}

const initial: GroupsState = {
  groups: null,
  groupsToCalendar: null,
  error: null,
  netGroupMembers: null,
  netGroupByUser: null,
};

export const groupsSlice = defineSlice(initial, 'GROUPS_RESET', {});
