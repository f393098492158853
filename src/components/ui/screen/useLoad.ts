import { useCallback, useEffect, useEffectEvent, useState } from 'react';
import { useAppDispatch } from '@/core/store/hooks';
import type { Outcome, ServerAction } from '@/service/callServer';
import type { Failure } from '@/service/ServiceFailure';
import { settled } from '@/service/settled';
import { useCatchUp } from './useCatchUp';

export type Load = { loading?: boolean; failure?: Failure; retry: () => void };

type Loaded<Result> = Load & {
  loading: boolean;
  data?: Result;
  /** Reads again without a sign of it: what is on show stays until the answer, and through a failure. */
  refresh: () => void;
};

/**
 * Runs `action(...args)` at first, when the arguments change as JSON, when the person retries, and when the connection
 * is back after a gap. The function's identity is ignored, so everything that the call depends on must be an argument.
 * Without an action nothing loads.
 */
export function useLoad<Args extends unknown[], Result>(
  action: ((...args: Args) => ServerAction<Result>) | undefined,
  ...args: Args
): Loaded<Result> {
  const load = useLoadOnce(action, ...args);
  useCatchUp(load.failure, load.refresh);
  return load;
}

/** `useLoad` for an action that makes or starts something, or whose answer a person goes on to change in place. */
export function useLoadOnce<Args extends unknown[], Result>(
  action: ((...args: Args) => ServerAction<Result>) | undefined,
  ...args: Args
): Loaded<Result> {
  const dispatch = useAppDispatch();
  const key = action && JSON.stringify(args);
  const [state, setState] = useState<{ key?: string; attempt: number; outcome?: Outcome<Result>; data?: Result }>({
    key,
    attempt: 0,
  });
  if (state.key !== key) setState({ key, attempt: 0 });
  const { attempt, outcome, data } = state.key === key ? state : { attempt: 0, outcome: undefined, data: undefined };
  const ask = useEffectEvent(() => action && settled(() => dispatch(action(...args))));

  // biome-ignore lint/correctness/useExhaustiveDependencies: the key and the attempt stand for the arguments
  useEffect(() => {
    let current = true;
    void ask()?.then((outcome) => {
      if (!current) return;
      setState((before) =>
        outcome.ok
          ? { ...before, outcome, data: outcome.data }
          : // What was loaded stays on show through a retry, and through its failure.
            { ...before, outcome: before.outcome?.ok ? before.outcome : outcome },
      );
    });
    return () => {
      current = false;
    };
  }, [key, attempt]);

  const refresh = useCallback(
    () => setState((before) => (before.outcome ? { ...before, attempt: before.attempt + 1 } : before)),
    [],
  );
  const retry = useCallback(
    () => setState((before) => ({ ...before, attempt: before.attempt + 1, outcome: undefined })),
    [],
  );
  const failure = outcome?.ok === false ? outcome.failure : undefined;
  return { loading: !!action && !outcome, data, failure, retry, refresh };
}
