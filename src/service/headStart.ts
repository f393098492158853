import { onSessionEnd } from '@/core/sessionScope';
import type { Thunk } from '@/core/store/store';
import type { Outcome, ServerAction } from './callServer';

const FRESH_MS = 10_000;

/** A read that can begin before its screen opens: a long list travels while the dock closes. */
export function withHeadStart<Result>(read: () => ServerAction<Result>) {
  let early: { outcome: Promise<Outcome<Result>>; at: number } | undefined;
  const freshOutcome = () => (early && Date.now() - early.at < FRESH_MS ? early.outcome : undefined);
  onSessionEnd(() => {
    early = undefined;
  });

  return {
    prefetch: (): Thunk => (dispatch) => {
      if (!freshOutcome()) early = { outcome: dispatch(read()), at: Date.now() };
    },
    /** Takes over the read that was begun ahead, once; otherwise it reads. */
    load: (): ServerAction<Result> => (dispatch) => {
      const outcome = freshOutcome() ?? dispatch(read());
      early = undefined;
      return outcome;
    },
  };
}
