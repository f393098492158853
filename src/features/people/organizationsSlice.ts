import { defineSlice } from '@/core/store/defineSlice';
import { keepError } from '@/core/store/keepError';
import type { OrganizationRecord } from './records';

export interface OrganizationsState {
  /** Those that the signed-in person belongs to. */
  organizations: OrganizationRecord[] | null;
  error: string | null;
}

const initial: OrganizationsState = { organizations: null, error: null };

export const organizationsSlice = defineSlice(initial, 'ORGANIZATIONS_RESET', {
  ORGANIZATIONS_GET_SUCCESS: (_, { organizations }: { organizations: OrganizationRecord[] }) => ({
    organizations,
    error: null,
  }),
  ORGANIZATIONS_ERROR: keepError,
});
