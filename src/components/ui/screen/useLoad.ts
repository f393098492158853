import { useCallback, useEffect, useState } from 'react';
import { useAppDispatch } from '@/core/store/hooks';
import type { ServerAction } from '@/service/callServer';
import type { Failure } from '@/service/ServiceFailure';

export type Load = { failure?: Failure; retry: () => void };

/** Runs an action at first, and again when `action` (a stable function) changes or the person retries. */
export function useLoad(action: (() => ServerAction) | undefined): Load {
  const dispatch = useAppDispatch();
  const [attempt, setAttempt] = useState(0);
  const [failed, setFailed] = useState<{ action: unknown; attempt: number; failure: Failure }>();

  useEffect(() => {
    if (!action) return;
    let current = true;
    void dispatch(action()).then((outcome) => {
      if (current && !outcome.ok) setFailed({ action, attempt, failure: outcome.failure });
    });
    return () => {
      current = false;
    };
  }, [dispatch, action, attempt]);

  const retry = useCallback(() => setAttempt((count) => count + 1), []);
  return { failure: failed?.attempt === attempt && failed.action === action ? failed.failure : undefined, retry };
}
