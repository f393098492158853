/*
 * Answers poll pushes with a fresh read of the results, since just the id is taken from the push.
 */
import { createRereads } from '@/core/utils/rereads';
import type { Id } from '@/core/utils/sameId';
import { defineHandler, type SocketHandler } from '@/service/socket/defineHandler';
import { getQuizResults } from './actions';

const reread = createRereads();

const rereadHeld: SocketHandler<{ idVotacion: Id }> = ({ data: { idVotacion } }, state, dispatch) => {
  // A quiz whose results were never stored is left to its first load.
  if (state.quiz.results[idVotacion]) void reread(idVotacion, () => dispatch(getQuizResults(idVotacion)));
};

export const manageQuizMessages = defineHandler('Quiz(Votaciones)', {
  newVotacion: rereadHeld,
  updateVotacion: rereadHeld,
  votado: rereadHeld,
});
