/*
 * Holds the text of the latest failed call in the store, with null for a failure without text,
 * until ERRORS_CLEAR_ERROR empties it. SAVE_FAILED leaves the state as it is and serves those who
 * listen for it.
 */
import type { PersonRecord } from '@/core/records';
import { defineSlice } from '@/core/store/defineSlice';
import { type Failure, failureText } from '../ServiceFailure';

export type FailedCall = {
  ws?: string;
  user?: { user?: PersonRecord | null };
  error: unknown;
  originalError?: unknown;
};

const initial: { globalError: string | null } = { globalError: null };

export const errorsSlice = defineSlice(initial, null, {
  ERRORS_NET_ERROR: (_, { error }: FailedCall) => ({ globalError: failureText(error) || null }),
  ERRORS_CLEAR_ERROR: () => ({ globalError: null }),
  /** The shell tells the person. */
  SAVE_FAILED: (state, _: Failure) => state,
});

export const { ERRORS_CLEAR_ERROR: clearState } = errorsSlice.actions;
