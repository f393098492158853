import { watchSession } from '@/core/sessionScope';
import type { Action, ActionType, RootState, Thunk } from '@/core/store/store';
import { sendLogEvent } from '@/core/utils/AnalyticsUtils';
import { heard } from './echoes';
import { reportFault } from './errors/reportFault';
import { setError } from './errors/setError';
import { sendWrite } from './lostAnswers';
import { noteNewerChanges } from './newerChanges';
import { asResponseRecord, isResponseRecord, type Params, type ServiceRequest } from './records';
import { request } from './request';
import { CANCELLED_BY_USER, describeFailure, type Failure, NETWORK_ERROR, ServiceFailure } from './ServiceFailure';
import { withoutNulls } from './withoutNulls';

/** How every server action settles. It never rejects. */
export type Outcome<Result = unknown> = { ok: true; data: Result } | { ok: false; failure: Failure };

export type ServerAction<Result = unknown> = Thunk<Promise<Outcome<Result>>>;

type Dispatchable = Action | Thunk<unknown>;

/** A write's first try. */
export type Attempt = {
  /** The store as it left. */
  before: RootState;
  /** When, by the server's clock. */
  since: number;
  transactionID: string;
};

/** Tells whether a write that got no answer was done: its result, or undefined. */
export type LookUp<Result> = (attempt: Attempt) => ServerAction<Result | undefined>;

export type CallOptions<Result, Data = Result> = {
  /** Turns the answer's `data` into the action's result. */
  pick?: (data: Data) => Result;
  /** What to dispatch with the result. */
  store?: (result: Result, state: RootState) => Dispatchable | Dispatchable[] | undefined;
  /** Keeps a failure, or the failures it picks, from the toast and the error report. */
  quiet?: boolean | ((failure: Failure) => boolean);
  /** Tells the technical failures too, which a read keeps from the toast. `saveOnServer` and uploads set it. */
  tellsEveryFailure?: boolean;
  /** Once answered it is done, whatever the app stumbles over then: a retry would do it twice. */
  isWrite?: boolean;
  /**
   * For a write whose repetition changes nothing, as it sets values or deletes: without an answer it is sent again. What
   * makes something is looked for first, in case the server does not know it again.
   */
  repeatable?: boolean | 'unlessFound';
  /** Pressed again it is meant anew, whatever became of the last try: it makes nothing that could come twice. */
  meantAnew?: boolean;
  /** The server takes it once at most: pressed again it is another try, however long after the last. */
  onlyOnce?: boolean;
  /**
   * For a write: looks for its work after a lost answer, or once a repetition is refused. What it finds goes through
   * `store` as an answer would. See `heard` and `found`.
   */
  lookUp?: LookUp<Result>;
  /** Asked when the answer is in; false drops it, because something newer has been asked for meanwhile. */
  stillWanted?: (state: RootState) => boolean;
  /**
   * For a read: the action types that change the same records, by a push or by a write. Those dispatched after the
   * request left are dispatched again over the answer, so their cases must set values, never count or append blindly.
   */
  keepPushed?: readonly ActionType[];
  /** Sends the method's name to analytics after a success, with these parameters. */
  analytics?: true | Record<string, string | number>;
};

type Transport = Pick<ServiceRequest, 'type' | 'ignoreGetLocation'> & {
  header?: ServiceRequest['header'] | ((state: RootState) => ServiceRequest['header']);
};

export const CANCELLED: Outcome<never> = { ok: false, failure: { kind: 'cancelled', text: CANCELLED_BY_USER } };

/** The outcome of an action of several steps that has nothing to hand back, or nothing to send. */
export const DONE: Outcome<undefined> = { ok: true, data: undefined };

/** The one thunk behind every server action. A `transactionID` among the parameters is kept, for repeated sends. */
export function callServer<Result = unknown, Data = Result>(
  method: string,
  params: Params = {},
  { type, header, ignoreGetLocation, ...options }: CallOptions<Result, Data> & Transport = {},
): ServerAction<Result> {
  const send = async (state: RootState, transactionID?: string) => {
    const headers = typeof header === 'function' ? header(state) : header;
    const sent = { ...params, transactionID: transactionID ?? params.transactionID };
    const { status, data, config } = await request({ method, data: sent, type, header: headers, ignoreGetLocation });
    if (type !== 'WWW' && !isResponseRecord(data)) throw new ServiceFailure(NETWORK_ERROR, { config });
    const body = asResponseRecord(data);
    if (body.status === 'ERROR') throw new ServiceFailure('', { response: { status, data }, config });
    return (type === 'WWW' ? data : body.data) as Data;
  };
  return runCall(method, params, send, options);
}

/**
 * `callServer` for a call that changes something: nobody must believe that it held, so any failure is told. Unless it is
 * `repeatable` or has a `lookUp` of its own, a lost answer is made good by the push that tells of the change.
 */
export const saveOnServer: typeof callServer = (method, params, options = {}) => {
  // A push doesn't bring what `pick` would find in the answer.
  const echo = options.repeatable ? undefined : heard(options.pick && (() => undefined as never));
  const lookUp = options.lookUp ?? echo;
  return callServer(method, params, { isWrite: true, tellsEveryFailure: true, ...options, lookUp });
};

/** For a read that a press waits for, with no place of its own for a retry: any failure is told, as for a write. */
export const toldIfFails =
  <Result>(read: ServerAction<Result>): ServerAction<Result> =>
  async (dispatch) => {
    const outcome = await dispatch(read);
    if (!outcome.ok) dispatch({ type: 'SAVE_FAILED', data: outcome.failure });
    return outcome;
  };

/** `callServer` for any way of sending: `send` resolves with the answer's `data` or throws a `ServiceFailure`. */
export function runCall<Result = unknown, Data = Result>(
  method: string,
  params: Params,
  send: (state: RootState, transactionID?: string) => Promise<Data>,
  options: CallOptions<Result, Data> = {},
): ServerAction<Result> {
  const {
    pick,
    store,
    quiet,
    tellsEveryFailure,
    isWrite,
    lookUp,
    repeatable,
    meantAnew,
    onlyOnce,
    keepPushed = [],
    analytics,
  } = options;
  return async (dispatch, getState) => {
    const sameSession = watchSession();
    const isWanted = () => sameSession() && (options.stillWanted?.(getState()) ?? true);
    const newerChanges = noteNewerChanges(keepPushed, dispatch);
    const call = async (transactionID?: string) => {
      const data = withoutNulls(await send(getState(), transactionID));
      if (!isWanted()) throw new ServiceFailure(CANCELLED_BY_USER);
      try {
        return pick ? pick(data) : (data as unknown as Result);
      } catch (error) {
        if (!isWrite || error instanceof ServiceFailure) throw error;
        // The work is done, but its answer is as good as lost.
        reportFault(error, method);
        throw new ServiceFailure(NETWORK_ERROR);
      }
    };
    let result: Result;
    try {
      const write = { content: [method, params], send: call, lookUp, repeatable, meantAnew, onlyOnce, isWanted };
      result = await (lookUp || repeatable ? dispatch(sendWrite(write)) : call());
      if (!isWanted()) return CANCELLED;
    } catch (error) {
      const failure = describeFailure(error);
      if (!isWanted() || failure.kind === 'cancelled') return CANCELLED;
      if (failure.kind === 'fault') reportFault(error, method);
      if (failure.mayBeDone) dispatch({ type: 'SOCKET_PUSHES_MISSED', data: undefined });
      if (typeof quiet === 'function' ? quiet(failure) : quiet) return { ok: false, failure };
      if (failure.kind !== 'fault') {
        setError({ dispatch, data: { error, ws: method, user: getState().user } });
      }
      if (tellsEveryFailure) dispatch({ type: 'SAVE_FAILED', data: failure });
      return { ok: false, failure };
    } finally {
      newerChanges.stop();
    }

    try {
      if (analytics) sendLogEvent({ logEvent: method, data: analytics === true ? undefined : analytics });
      newerChanges.putUnder(() => {
        for (const action of [store?.(result, getState()) ?? []].flat()) dispatch(action);
      });
    } catch (error) {
      reportFault(error, method);
      // Of a read nothing came, and its screen must not wait.
      if (!isWrite) return { ok: false, failure: describeFailure(error) };
    }
    return { ok: true, data: result };
  };
}
