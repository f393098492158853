/*
 * Keeps the latest results of each quiz under its poll id. An answer without results leaves the
 * state untouched, and other quizzes keep theirs.
 */
import { defineSlice } from '@/core/store/defineSlice';
import type { Id } from '@/core/utils/sameId';
import type { VotingResultsRecord } from './records';

/** The results of the quizzes in chats. */
const initial: { results: Record<string, VotingResultsRecord> } = { results: {} };

export const quizSlice = defineSlice(initial, 'QUIZ_RESET', {
  QUIZ_GET_RESULTS: (state, { idVotacion, results }: { idVotacion: Id; results?: VotingResultsRecord }) =>
    results ? { results: { ...state.results, [idVotacion]: results } } : state,
});
