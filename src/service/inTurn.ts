import { onSessionEnd, watchSession } from '@/core/sessionScope';
import { CANCELLED, type ServerAction } from './callServer';

const lastOfQueue = new Map<string, Promise<unknown>>();

onSessionEnd(() => lastOfQueue.clear());

/**
 * Actions of one queue go one after another. Calls that overlap can reach the server in any order, since each is
 * wrapped first, and the server keeps the one that came last.
 */
export const inTurn =
  <Result>(queue: string, action: ServerAction<Result>): ServerAction<Result> =>
  async (dispatch) => {
    const sameSession = watchSession();
    const run = async () => (sameSession() ? dispatch(action) : CANCELLED);
    const turn = lastOfQueue.get(queue)?.then(run, run) ?? run();
    lastOfQueue.set(queue, turn);
    const outcome = await turn;
    if (lastOfQueue.get(queue) === turn) lastOfQueue.delete(queue);
    return outcome;
  };
