import { onSessionEnd } from '@/core/sessionScope';
import type { Action, Dispatch, RootState, Thunk } from '@/core/store/store';
import { fingerprint } from '@/core/utils/fingerprint';
import { isInvalidTokenError } from '@/core/utils/isInvalidTokenError';
import { sleep } from '@/core/utils/sleep';
import { uniqueID } from '@/core/utils/uniqueID';
import type { Attempt, CallOptions, LookUp, Outcome } from './callServer';
import { expectEcho, heard } from './echoes';
import { generateTransactionID } from './pendingRequests';
import { CANCELLED_BY_USER, describeFailure, NETWORK_ERROR, ServiceFailure, TIMED_OUT } from './ServiceFailure';
import { serverNow } from './serverClock';

/** The writes that got no answer, by a fingerprint of what they sent, since that may hold a password. */
const unanswered = new Map<string, Attempt>();

onSessionEnd(() => unanswered.clear());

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

/** The person has waited for the write already: neither a look-up nor a repetition may take as long again. */
const PATIENCE_MS = 20_000;

/** The same words later are meant anew. */
const ANOTHER_TRY_MS = 600_000;

const unsure = () => new ServiceFailure(NETWORK_ERROR, { mayBeDone: true });

const GATEWAY_TIMEOUT = 504;

/** Who gave up was the phone or a gateway, so a look waits, and may still have come too soon. */
function isStillAtWork(error: unknown) {
  const { status, text } = describeFailure(error);
  return status === GATEWAY_TIMEOUT || text === TIMED_OUT;
}

const inTime = <Result>(work: Promise<Result>) =>
  Promise.race([work, sleep(PATIENCE_MS).then(() => Promise.reject(unsure()))]);

type Write<Result> = {
  /** What was asked for. The same again is taken for another try. */
  content: unknown;
  send: (transactionID: string) => Promise<Result>;
  lookUp?: LookUp<Result>;
  repeatable?: CallOptions<Result>['repeatable'];
  meantAnew?: boolean;
  onlyOnce?: boolean;
  isWanted: () => boolean;
};

/**
 * No answer is not a no. A write that got none is sent once more if that changes nothing; any other looks for its work
 * before anybody is told, and again before the same is sent once more.
 */
export const sendWrite =
  <Result>({
    content,
    send,
    lookUp,
    repeatable,
    meantAnew,
    onlyOnce,
    isWanted,
  }: Write<Result>): Thunk<Promise<Result>> =>
  async (dispatch, getState) => {
    const key = fingerprint(JSON.stringify(content));
    const last = meantAnew ? undefined : unanswered.get(key);
    const earlier = last && (onlyOnce || serverNow() - last.since < ANOTHER_TRY_MS) ? last : undefined;
    // An earlier run of the app may have counted to the same number, and its push may come only now.
    const transactionID = earlier?.transactionID ?? generateTransactionID(uniqueID());
    const attempt = earlier ?? { before: getState(), since: serverNow(), transactionID };
    const settle = (result: Result) => {
      unanswered.delete(key);
      return result;
    };
    const look = async (): Promise<Outcome<Result | undefined>> => {
      if (!isWanted()) throw new ServiceFailure(CANCELLED_BY_USER);
      try {
        return lookUp ? await inTime(unheard(dispatch, getState)(lookUp(attempt))) : { ok: true, data: undefined };
      } catch (error) {
        return { ok: false, failure: describeFailure(error) };
      }
    };

    expectEcho(transactionID);
    let lost = !!earlier;
    let error: unknown;
    for (const isLast of repeatable ? [false, true] : [true]) {
      if (lost && repeatable !== true) {
        const seen = await look();
        if (seen.ok && seen.data !== undefined) return settle(seen.data);
        if (!repeatable && !seen.ok && seen.failure.kind === 'noAnswer') throw unsure();
      }
      try {
        return settle(await (repeatable && isLast ? inTime(send(transactionID)) : send(transactionID)));
      } catch (thrown) {
        error = thrown;
        const { kind, neverLeft } = describeFailure(thrown);
        if (kind === 'refused') break;
        if (kind !== 'noAnswer' || neverLeft || !isWanted()) throw thrown;
        lost = true;
        unanswered.set(key, attempt);
      }
    }
    const isRefused = describeFailure(error).kind === 'refused';
    // What is refused the second time may be refused because the first time did it.
    if (isRefused ? !lost : repeatable) throw error;
    if (isStillAtWork(error)) await dispatch(heard()(attempt));
    const seen = await look();
    if (seen.ok && seen.data !== undefined) return settle(seen.data);
    const isKnown = isRefused ? seen.ok || seen.failure.kind !== 'noAnswer' : seen.ok && !isStillAtWork(error);
    if (isRefused && isKnown) unanswered.delete(key);
    throw isKnown ? error : unsure();
  };
