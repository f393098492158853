import { useEffect, useState } from 'react';

/**
 * Makes the hook for something that is loaded when it is first needed, and is there at once from then on. `retry` is
 * given after a failure. Not `React.lazy`, which throws a failed load at the whole app and remembers it for good.
 */
export function onFirstUse<Value>(load: () => Promise<Value>) {
  let kept: { loaded: Value } | undefined;

  // biome-ignore lint/correctness/noComponentHookFactories: made once for each thing to load, outside any drawing
  return function useLoaded(): { loaded?: Value; retry?: () => void } {
    const [state, setState] = useState<typeof kept | 'failed'>(kept);

    useEffect(() => {
      if (state) return;
      load().then(
        (loaded) => {
          kept = { loaded };
          setState(kept);
        },
        () => setState('failed'),
      );
    }, [state]);

    return state === 'failed' ? { retry: () => setState(undefined) } : (state ?? {});
  };
}
