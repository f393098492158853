import { defineSlice } from '@/core/store/defineSlice';

export interface InvitationsState {
  success: unknown;
  error: string | null;
}

const initial: InvitationsState = { success: null, error: null };

export const invitationsSlice = defineSlice(initial, 'INVITATIONS_RESET', {});
