import { AppConfig } from '@/core/AppConfig';
import { defineSlice } from '@/core/store/defineSlice';
import type { VotingResultsRecord } from './records';

/** The one poll that the whole app takes part in. */
export interface VotingState {
  idVotacion: string;
  myVote: NonNullable<VotingResultsRecord['tuVoto']> | null;
  resume: NonNullable<VotingResultsRecord['recuento']> | null;
  numVotes: number | null;
}

const initial: VotingState = { idVotacion: AppConfig.idVotacion, myVote: null, resume: null, numVotes: null };

export const votingSlice = defineSlice(initial, 'VOTING_RESET', {
  VOTING_GET_RESULTS: (state, results: VotingResultsRecord | null | undefined) =>
    results && Object.keys(results).length > 0
      ? { myVote: results.tuVoto ?? null, resume: results.recuento ?? null, numVotes: results.totalVotos ?? null }
      : state,
});
