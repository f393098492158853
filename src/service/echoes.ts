import { onSessionEnd, watchSession } from '@/core/sessionScope';
import { sleep } from '@/core/utils/sleep';
import type { LookUp } from './callServer';

/** What pushes have told of the latest writes, by the id of the call. */
const echoes = new Map<string, object | undefined>();
const MAX_ECHOES = 1000;

onSessionEnd(() => echoes.clear());

/** For how long an echo may be on its way. Tests of silence shorten it. */
export const patience = { ms: 3000 };

const LISTENING_MS = 50;

/** To be called before the write leaves, as its push may come before the answer is lost. */
export function expectEcho(transactionID: string) {
  if (!echoes.has(transactionID)) echoes.set(transactionID, undefined);
  const [oldest = ''] = echoes.keys();
  if (echoes.size > MAX_ECHOES) echoes.delete(oldest);
}

/** Takes what a push tells. What made an item recent is pushed with the item. */
export function hearEcho(data: unknown) {
  const { reciente, ...values } = Object(data);
  const id = values.transactionID;
  if (echoes.has(id)) echoes.set(id, { ...echoes.get(id), ...reciente, ...values });
}

/**
 * The server pushes most changes to their author too, and the push carries the id of the call: it is the receipt that
 * the answer would have been. `pick` finds the write's result in what the pushes told; without one nobody uses it.
 * Silence tells nothing, and the person hears that the work may be done, unless there is a proof to look for instead.
 */
export const heard =
  <Result = unknown, Told = object>(
    pick: (told: Told) => Result | undefined = () => true as Result,
    orElse?: LookUp<Result>,
  ): LookUp<Result> =>
  (attempt) =>
  async (dispatch) => {
    const sameSession = watchSession();
    for (let waited = 0; ; waited += LISTENING_MS) {
      const told = echoes.get(attempt.transactionID);
      const data = told && pick(told as Told);
      if (data !== undefined) return { ok: true, data };
      if (waited >= patience.ms) break;
      await sleep(LISTENING_MS);
      if (!sameSession()) return SILENCE;
    }
    return orElse ? dispatch(orElse(attempt)) : SILENCE;
  };

export const SILENCE = { ok: false, failure: { kind: 'refused', text: '' } } as const;
