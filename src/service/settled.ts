import type { Outcome } from './callServer';
import { reportFault } from './errors/reportFault';
import { describeFailure } from './ServiceFailure';

/** Actions never throw. One that does is reported and counts as a failure, so that nobody waits for it. */
export async function settled<Result>(run: () => Promise<Outcome<Result>>): Promise<Outcome<Result>> {
  try {
    return await run();
  } catch (error) {
    reportFault(error, 'action');
    return { ok: false, failure: describeFailure(error) };
  }
}
