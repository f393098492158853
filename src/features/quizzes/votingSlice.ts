import { defineSlice } from '@/core/store/defineSlice';

export interface VotingState {
  idVotacion: number | null;
  myVote: { idCandidato?: number } | null;
  resume: Record<string, { total?: number; porcentaje?: number }> | null;
  numVotes: number | null;
}

const initial: VotingState = { idVotacion: null, myVote: null, resume: null, numVotes: null };

export const votingSlice = defineSlice(initial, 'VOTING_RESET', {});
