/*
 * Puts a quiz vote through the shared check for lost answers. `held` asks the sandbox for the
 * total directly, not the app's store, so a vote counted twice would show.
 */
import { testLostAnswers } from '@test/lostAnswers';
import { appOnSandbox } from '@test/sandbox';
import { demoPolls } from '../../../sandbox/features/votes';
import { voteInQuiz } from './actions';
import type { VotingResultsRecord } from './records';

const app = await appOnSandbox();

const idVotacion = demoPolls.dinner;

testLostAnswers(app, [
  {
    method: 'votaciones_votar',
    press: () => voteInQuiz({ idVotacion, idCandidato: '2' }),
    held: async () =>
      (
        await app.sandbox.callAs<VotingResultsRecord>('regular', 'votaciones_getResultados', {
          idVotacion,
          decimales: 0,
        })
      ).totalVotos,
  },
]);
