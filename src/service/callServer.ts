import { watchSession } from '@/core/sessionScope';
import type { Action, ActionType, RootState, Thunk } from '@/core/store/store';
import { sendLogEvent } from '@/core/utils/AnalyticsUtils';
import { reportFault } from './errors/reportFault';
import { setError } from './errors/setError';
import { sendOrFind } from './lostAnswers';
import { noteNewerChanges } from './newerChanges';
import { asResponseRecord, isResponseRecord, type Params, type ServiceRequest } from './records';
import { request } from './request';
import { CANCELLED_BY_USER, describeFailure, type Failure, NETWORK_ERROR, ServiceFailure } from './ServiceFailure';
import { withoutNulls } from './withoutNulls';

/** How every server action settles. It never rejects. */
export type Outcome<Result = unknown> = { ok: true; data: Result } | { ok: false; failure: Failure };

export type ServerAction<Result = unknown> = Thunk<Promise<Outcome<Result>>>;

type Dispatchable = Action | Thunk<unknown>;

/**
 * Reads whether a write that got no answer was done: its result, or undefined. `before` is the store as it left, and
 * `since` the time on the phone's clock.
 */
export type LookUp<Result> = (before: RootState, since?: number) => ServerAction<Result | undefined>;

export type CallOptions<Result, Data = Result> = {
  /** Turns the answer's `data` into the action's result. */
  pick?: (data: Data) => Result;
  /** What to dispatch with the result. */
  store?: (result: Result, state: RootState) => Dispatchable | Dispatchable[] | undefined;
  /** Keeps a failure, or the failures it picks, from the toast and the error report. */
  quiet?: boolean | ((failure: Failure) => boolean);
  /** Tells the technical failures too, which a read keeps from the toast. `saveOnServer` and uploads set it. */
  tellsEveryFailure?: boolean;
  /** For a write: see `found`. What it finds goes through `store` as an answer would. */
  lookUp?: LookUp<Result>;
  /** For a write with a `lookUp`: it only sets values. So another try is sent at once, even if nothing can be read. */
  setsValues?: boolean;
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
    const sent = { ...params, transactionID: params.transactionID ?? transactionID };
    const { status, data, config } = await request({ method, data: sent, type, header: headers, ignoreGetLocation });
    if (type !== 'WWW' && !isResponseRecord(data)) throw new ServiceFailure(NETWORK_ERROR, { config });
    const body = asResponseRecord(data);
    if (body.status === 'ERROR') throw new ServiceFailure('', { response: { status, data }, config });
    return (type === 'WWW' ? data : body.data) as Data;
  };
  return runCall(method, params, send, options);
}

/** `callServer` for a call that changes something: nobody must believe that it held, so any failure is told. */
export const saveOnServer: typeof callServer = (method, params, options) =>
  callServer(method, params, { tellsEveryFailure: true, ...options });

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
  const { pick, store, quiet, tellsEveryFailure, lookUp, setsValues, keepPushed = [], analytics } = options;
  return async (dispatch, getState) => {
    const sameSession = watchSession();
    const isWanted = () => sameSession() && (options.stillWanted?.(getState()) ?? true);
    const newerChanges = noteNewerChanges(keepPushed, dispatch);
    const call = async (transactionID?: string) => {
      const data = withoutNulls(await send(getState(), transactionID));
      if (!isWanted()) throw new ServiceFailure(CANCELLED_BY_USER);
      return pick ? pick(data) : (data as unknown as Result);
    };
    let result: Result;
    try {
      const write = lookUp && sendOrFind({ content: [method, params], send: call, lookUp, setsValues, isWanted });
      result = await (write ? dispatch(write) : call());
      if (!isWanted()) return CANCELLED;
    } catch (error) {
      const failure = describeFailure(error);
      if (!isWanted() || failure.kind === 'cancelled') return CANCELLED;
      if (failure.kind === 'fault') reportFault(error, method);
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
      // A write has been done, and a retry would do it twice. Of a read nothing came, and its screen must not wait.
      if (!tellsEveryFailure) return { ok: false, failure: describeFailure(error) };
    }
    return { ok: true, data: result };
  };
}
