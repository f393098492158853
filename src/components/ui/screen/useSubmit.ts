import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useRef, useState } from 'react';
import { hasUnsavedWork, noteSave } from '@/core/navigation/useLeaveGuard';
import { useAppDispatch } from '@/core/store/hooks';
import type { Outcome, ServerAction } from '@/service/callServer';
import type { Failure } from '@/service/ServiceFailure';

/** The busy state of whatever a press starts. A press while it runs is ignored, and resolves with undefined. */
export function useSubmit() {
  const dispatch = useAppDispatch();
  const navigation = useContext(NavigationContext);
  const [busy, setBusy] = useState(false);
  const [failure, setFailure] = useState<Failure>();
  // Two presses can come before the next drawing, so `busy` itself would let both through.
  const running = useRef(false);
  const mounted = useRef(false);

  useEffect(() => {
    mounted.current = true;
    return () => {
      mounted.current = false;
    };
  }, []);

  /** For work that has no `Outcome`, such as the phone's own. */
  async function whileBusy<Result>(work: () => Promise<Result>): Promise<Result | undefined> {
    if (running.current) return undefined;
    running.current = true;
    setBusy(true);
    setFailure(undefined);
    try {
      return await work();
    } finally {
      running.current = false;
      setBusy(false);
    }
  }

  function goOnInFront(goOn: () => unknown, isEditor: boolean) {
    if (!mounted.current) return;
    if (navigation?.isFocused() !== false) return goOn();
    // An editor that stayed open with what it has saved would invite the person to save it again.
    if (!isEditor) return;
    const stop = navigation.addListener('focus', () => {
      stop();
      if (mounted.current) goOn();
    });
  }

  /**
   * `goOn` runs after a success, if this component is still there and its screen in front: it is the place to close
   * or navigate. With unsaved work on the screen, it waits for the person to come back. What must happen wherever the
   * person is by then, such as emptying a field, follows the outcome.
   */
  async function submit<Result>(
    action: ServerAction<Result>,
    goOn?: (result: Result) => unknown,
  ): Promise<Outcome<Result> | undefined> {
    // The save itself may leave nothing unsaved before its outcome is in.
    const isEditor = !!navigation && hasUnsavedWork(navigation);
    const outcome = await whileBusy(() => {
      const work = dispatch(action);
      if (navigation) void noteSave(navigation, work);
      return work;
    });
    if (outcome?.ok === false) setFailure(outcome.failure);
    else if (outcome) goOnInFront(() => goOn?.(outcome.data), isEditor);
    return outcome;
  }

  return { busy, failure, submit, whileBusy };
}
