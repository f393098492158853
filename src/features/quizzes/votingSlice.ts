/*
 * Keeps the person's vote and the counts of the app-wide poll, whose id comes from the
 * configuration.
 */
import { AppConfig } from '@/core/AppConfig';
import { defineSlice } from '@/core/store/defineSlice';
import type { VotingResultsRecord } from './records';

/** The one poll that the whole app takes part in. */
type State = { idVotacion: string; myVote?: VotingResultsRecord['tuVoto']; resume?: VotingResultsRecord['recuento'] };

const initial: State = { idVotacion: AppConfig.idVotacion };

/**
 * No answer, or one without fields, keeps what is there instead of blanking the vote and counts.
 */
export const votingSlice = defineSlice(initial, 'VOTING_RESET', {
  VOTING_GET_RESULTS: (state, results: VotingResultsRecord = {}) =>
    Object.keys(results).length > 0 ? { myVote: results.tuVoto, resume: results.recuento } : state,
});
