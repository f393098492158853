import { useCallback, useEffect, useEffectEvent, useState } from 'react';
import { useAppDispatch } from '@/core/store/hooks';
import type { Outcome, ServerAction } from '@/service/callServer';
import type { Failure } from '@/service/ServiceFailure';
import { settled } from '@/service/settled';

export type Load = { failure?: Failure; retry: () => void };

/**
 * Runs `action(...args)` at first, and again when the arguments change as JSON or the person retries. The function's
 * identity is ignored, so everything that the call depends on must be an argument. Without an action nothing loads.
 */
export function useLoad<Args extends unknown[], Result>(
  action: ((...args: Args) => ServerAction<Result>) | undefined,
  ...args: Args
): Load & { loading: boolean; data?: Result } {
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
      // What was loaded stays on show through a retry, and through its failure.
      if (current) setState((before) => ({ ...before, outcome, data: outcome.ok ? outcome.data : before.data }));
    });
    return () => {
      current = false;
    };
  }, [key, attempt]);

  const retry = useCallback(
    () => setState((before) => ({ ...before, attempt: before.attempt + 1, outcome: undefined })),
    [],
  );
  return { loading: !!action && !outcome, data, failure: outcome?.ok === false ? outcome.failure : undefined, retry };
}
