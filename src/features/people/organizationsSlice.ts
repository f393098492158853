/*
 * Stores the organisations of the signed-in person, replacing the whole list on each success; null
 * means not loaded yet, while an empty array is an answer.
 */
import { defineSlice } from '@/core/store/defineSlice';
import type { OrganizationRecord } from './records';

export interface OrganizationsState {
  /** Those that the signed-in person belongs to. */
  organizations: OrganizationRecord[] | null;
}

const initial: OrganizationsState = { organizations: null };

export const organizationsSlice = defineSlice(initial, 'ORGANIZATIONS_RESET', {
  ORGANIZATIONS_GET_SUCCESS: (_, { organizations }: { organizations: OrganizationRecord[] }) => ({
    organizations,
  }),
});
