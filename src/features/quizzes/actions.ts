/*
 * Reads poll results and casts votes, for the app-wide poll and for quizzes in chats alike. Both
 * kinds share the same two server calls and differ in the `store` function, which says which slice
 * takes the answer. A vote is answered with results too, so no read has to follow it.
 */
import type { Action } from '@/core/store/store';
import type { Id } from '@/core/utils/sameId';
import { callServer, DONE, type ServerAction, saveOnServer } from '@/service/callServer';
import { inTurn } from '@/service/inTurn';
import { quizSlice } from './quizSlice';
import type { VotingResultsRecord } from './records';
import { votingSlice } from './votingSlice';

type Results = VotingResultsRecord | undefined;
type Store = (results: Results) => Action;
type Ballot = { idVotacion: Id; idCandidato: Id };

const readResults = (idVotacion: Id, store?: Store) =>
  callServer<Results>('votaciones_getResultados', { idVotacion, decimales: 0 }, { store });

// In turn, so that a count that was asked for before a vote never hides the vote.
const read = (idVotacion: Id, store: Store) => inTurn(`votes:${idVotacion}`, readResults(idVotacion, store));

/**
 * Must use the same key as `read`; under another one the two would no longer wait for each other.
 */
const cast = ({ idVotacion, idCandidato }: Ballot, store: Store) =>
  inTurn(
    `votes:${idVotacion}`,
    saveOnServer<Results>(
      'votaciones_votar',
      { idVotacion, idCandidato },
      {
        store,
        analytics: true,
        repeatable: true,
      },
    ),
  );

/** An installation may have no app-wide poll. */
export const getVotingResults = ({ idVotacion }: { idVotacion: Id }): ServerAction<Results> =>
  idVotacion ? read(idVotacion, votingSlice.actions.VOTING_GET_RESULTS) : async () => DONE;

export const vote = (ballot: Ballot) => cast(ballot, votingSlice.actions.VOTING_GET_RESULTS);

/**
 * The results don't say which poll they belong to, so its id is kept from the request.
 */
const underQuiz = (idVotacion: Id) => (results: Results) => quizSlice.actions.QUIZ_GET_RESULTS({ idVotacion, results });

export const getQuizResults = (idVotacion: Id) => read(idVotacion, underQuiz(idVotacion));

export const voteInQuiz = (ballot: Ballot) => cast(ballot, underQuiz(ballot.idVotacion));
