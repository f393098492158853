import { onSessionEnd } from '@/core/sessionScope';
import type { Action, Dispatch, RootState, Thunk } from '@/core/store/store';
import { fingerprint } from '@/core/utils/fingerprint';
import { isInvalidTokenError } from '@/core/utils/isInvalidTokenError';
import { sleep } from '@/core/utils/sleep';
import type { LookUp } from './callServer';
import { generateTransactionID } from './pendingRequests';
import { CANCELLED_BY_USER, describeFailure, NETWORK_ERROR, ServiceFailure } from './ServiceFailure';

/**
 * The tries that got no answer, by a fingerprint of what they sent, since that may hold a password. `before` is the
 * store as it stood when the first one left.
 */
const unanswered = new Map<string, { before: RootState; since: number; transactionID: string }>();

onSessionEnd(() => unanswered.clear());

/** For a write whose work the server shows to others only. The person is told that it may be done. */
export const cannotTell: LookUp<never> = () => async () => ({ ok: false, failure: { kind: 'refused', text: '' } });

/** Nobody needs to hear that a look-up failed, unless the session has run out. */
function unheard(dispatch: Dispatch, getState: () => RootState): Dispatch {
  const isHeard = ({ type, data }: Action) =>
    type !== 'SAVE_FAILED' && (type !== 'ERRORS_NET_ERROR' || isInvalidTokenError(String(Object(data).error)));
  const quietly = (action: Action | Thunk<unknown>) => {
    if (typeof action === 'function') return action(quietly as Dispatch, getState);
    return isHeard(action) ? dispatch(action) : action;
  };
  return quietly as Dispatch;
}

/** A look-up that takes longer than this tells nothing: the person has waited for the write already. */
const LOOK_UP_MS = 20_000;

type Write<Result> = {
  /** What was asked for. The same again is taken for another try. */
  content: unknown;
  send: (transactionID: string) => Promise<Result>;
  lookUp: LookUp<Result>;
  setsValues?: boolean;
  isWanted: () => boolean;
};

/**
 * No answer is not a no. A write that got none looks for its work before anybody is told, and again before the same is
 * sent once more, since the server may still have been at work the first time.
 */
export const sendOrFind =
  <Result>({ content, send, lookUp, setsValues, isWanted }: Write<Result>): Thunk<Promise<Result>> =>
  async (dispatch, getState) => {
    const key = fingerprint(JSON.stringify(content));
    const earlier = unanswered.get(key);
    const attempt = earlier ?? { before: getState(), since: Date.now(), transactionID: generateTransactionID() };
    const settle = (result: Result) => {
      unanswered.delete(key);
      return result;
    };
    const look = () => {
      if (!isWanted()) throw new ServiceFailure(CANCELLED_BY_USER);
      const failed = (error: unknown) => ({ ok: false, failure: describeFailure(error) }) as const;
      const looking = async () => unheard(dispatch, getState)(lookUp(attempt.before, attempt.since));
      return Promise.race([looking().catch(failed), sleep(LOOK_UP_MS).then(() => failed(unsure))]);
    };
    const unsure = new ServiceFailure(NETWORK_ERROR, { mayBeDone: true });

    if (earlier && !setsValues) {
      const seen = await look();
      if (seen.ok && seen.data !== undefined) return settle(seen.data);
      if (!seen.ok && seen.failure.kind === 'noAnswer') throw unsure;
    }
    try {
      return settle(await send(attempt.transactionID));
    } catch (error) {
      const { kind, neverLeft } = describeFailure(error);
      if (kind === 'cancelled' || neverLeft) throw error;
      const isAnswered = kind !== 'noAnswer';
      if (isAnswered) unanswered.delete(key);
      else unanswered.set(key, attempt);
      // What is refused the second time may be refused because the first time did it.
      if (isAnswered && !earlier) throw error;
      const seen = await look();
      if (seen.ok && seen.data !== undefined) return settle(seen.data);
      throw seen.ok || isAnswered ? error : unsure;
    }
  };
