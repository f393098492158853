import { watchSession } from '@/core/sessionScope';
import type { Action, RootState, Thunk } from '@/core/store/store';
import { sendLogEvent } from '@/core/utils/AnalyticsUtils';
import { setError } from './errors/setError';
import { asResponseRecord, type Params, type ServiceRequest } from './records';
import { request } from './request';
import { CANCELLED_BY_USER, describeFailure, type Failure, NETWORK_ERROR, ServiceFailure } from './ServiceFailure';

/** How every server action settles. It never rejects. */
export type Outcome<Result = unknown> = { ok: true; data: Result } | { ok: false; failure: Failure };

export type ServerAction<Result = unknown> = Thunk<Promise<Outcome<Result>>>;

type Dispatchable = Action | Thunk<unknown>;

export type CallOptions<Result, Data = Result> = {
  /** Turns the answer's `data` into the action's result. */
  pick?: (data: Data) => Result;
  /** What to dispatch with the result. */
  store?: (result: Result, state: RootState) => Dispatchable | Dispatchable[] | undefined;
  /** The action type that receives a failure's text. */
  errorType?: string;
  /** Keeps a failure, or the failures it picks, from the toast and the error report. */
  quiet?: boolean | ((failure: Failure) => boolean);
  /** Tells the technical failures too, which a read keeps from the toast. `saveOnServer` and uploads set it. */
  tellsEveryFailure?: boolean;
  /** Asked when the answer is in; false drops it, because something newer has been asked for meanwhile. */
  stillWanted?: (state: RootState) => boolean;
  /** Shows a change at once. A failure undoes it, unless `record` tells that a newer one has come meanwhile. */
  optimistic?: { show: Action; undo: Action; record: (state: RootState) => unknown };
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
  const send = async (state: RootState) => {
    const headers = typeof header === 'function' ? header(state) : header;
    const { status, data, config } = await request({ method, data: params, type, header: headers, ignoreGetLocation });
    // A page in place of the answer comes from something on the way, such as a proxy: the server has said nothing.
    if (type !== 'WWW' && typeof data === 'string') throw new ServiceFailure(NETWORK_ERROR, { config });
    const body = asResponseRecord(data);
    if (body.status === 'ERROR') throw new ServiceFailure('', { response: { status, data }, config });
    return (type === 'WWW' ? data : body.data) as Data;
  };
  return runCall(method, send, options);
}

/** `callServer` for a call that changes something: nobody must believe that it held, so any failure is told. */
export const saveOnServer: typeof callServer = (method, params, options) =>
  callServer(method, params, { tellsEveryFailure: true, ...options });

/** `callServer` for any way of sending: `send` resolves with the answer's `data` or throws a `ServiceFailure`. */
export function runCall<Result = unknown, Data = Result>(
  method: string,
  send: (state: RootState) => Promise<Data>,
  options: CallOptions<Result, Data> = {},
): ServerAction<Result> {
  const { pick, store, errorType, quiet, tellsEveryFailure, optimistic, analytics } = options;
  return async (dispatch, getState) => {
    const sameSession = watchSession();
    const isWanted = () => sameSession() && (options.stillWanted?.(getState()) ?? true);
    if (optimistic) dispatch(optimistic.show);
    const shown = optimistic?.record(getState());
    let answered = false;
    try {
      const data = await send(getState());
      if (!isWanted()) return CANCELLED;
      answered = true;
      const result = pick ? pick(data) : (data as unknown as Result);
      if (analytics) sendLogEvent({ logEvent: method, data: analytics === true ? undefined : analytics });
      for (const action of [store?.(result, getState()) ?? []].flat()) dispatch(action);
      return { ok: true, data: result };
    } catch (error) {
      if (optimistic && !answered && sameSession() && optimistic.record(getState()) === shown)
        dispatch(optimistic.undo);
      const failure = describeFailure(error);
      if (!isWanted() || failure.kind === 'cancelled') return CANCELLED;
      if (!(typeof quiet === 'function' ? quiet(failure) : quiet)) {
        setError({ dispatch, data: { error, ws: method, user: getState().user }, typeError: errorType });
        if (tellsEveryFailure) dispatch({ type: 'SAVE_FAILED', data: failure });
      }
      return { ok: false, failure };
    }
  };
}
