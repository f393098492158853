import { defineSlice } from '@/core/store/defineSlice';
import { keepError } from '@/core/store/keepError';

export interface InvitationsState {
  /** The server's answer to the last invitation to a net that was accepted or rejected. */
  success: unknown;
  error: string | null;
}

const initial: InvitationsState = { success: null, error: null };

const keepAnswer = (_: InvitationsState, answer: unknown) => ({ success: answer ?? null });

export const invitationsSlice = defineSlice(initial, 'INVITATIONS_RESET', {
  INVITATIONS_ACCEPT_NET_SUCCESS: keepAnswer,
  INVITATIONS_REJECT_NET_SUCCESS: keepAnswer,
  INVITATIONS_ERROR: (state, text: string) => ({ success: null, ...keepError(state, text) }),
});
