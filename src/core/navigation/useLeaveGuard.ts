import { type NavigationAction, StackActions, useNavigation, usePreventRemove } from '@react-navigation/native';
import { useEffect, useRef } from 'react';

/** A save mostly ends before this, and then there is nothing to ask. */
const PATIENCE_MS = 1500;

/** By the screen's navigation. */
const savesUnderWay = new WeakMap<object, Promise<{ ok: boolean }>>();

/** The screens with unsaved work, by their navigation. */
const unsavedScreens = new Set<object>();

/** Without a screen's navigation: on any screen. */
export const hasUnsavedWork = (navigation?: object) =>
  navigation ? unsavedScreens.has(navigation) : unsavedScreens.size > 0;

/** Has the screen's leave guard wait a moment for this, in place of asking at once. */
export async function noteSave(navigation: object, save: Promise<{ ok: boolean }>) {
  savesUnderWay.set(navigation, save);
  await save;
  if (savesUnderWay.get(navigation) === save) savesUnderWay.delete(navigation);
}

/**
 * While `active`, leaving the screen by its header, the system's back or code first asks `mayLeave`. The signal, given
 * while a slow save is still on its way, withdraws the question once nothing is unsaved any more.
 * Returns `allowLeaving`, for a screen that has saved and is about to close itself.
 */
export function useLeaveGuard(active: boolean, mayLeave: (signal?: AbortSignal) => Promise<boolean>): () => void {
  const navigation = useNavigation();
  const allowed = useRef(false);
  const asking = useRef(false);
  const isOpen = useRef(false);
  const isUnsaved = useRef(active);
  const onSaved = useRef<() => void>(undefined);
  const question = useRef<AbortController>(undefined);

  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
      question.current?.abort();
    };
  }, []);

  useEffect(() => {
    isUnsaved.current = active;
    if (!active) {
      question.current?.abort();
      return onSaved.current?.();
    }
    unsavedScreens.add(navigation);
    return () => void unsavedScreens.delete(navigation);
  }, [active, navigation]);

  async function waitForSave() {
    const save = savesUnderWay.get(navigation);
    if (!save) return;
    await new Promise<void>((resolve) => {
      onSaved.current = resolve;
      setTimeout(resolve, PATIENCE_MS);
      void save.then(({ ok }) => ok || resolve());
    });
  }

  /** The screen may save and close itself meanwhile. Another step back would then close the one beneath. */
  const isClosing = () => allowed.current || !isOpen.current;

  async function agrees() {
    await waitForSave();
    if (isClosing() || !isUnsaved.current) return true;
    question.current = savesUnderWay.has(navigation) ? new AbortController() : undefined;
    return (await mayLeave(question.current?.signal)) || !!question.current?.signal.aborted;
  }

  usePreventRemove(active, async ({ data: { action } }) => {
    if (allowed.current || cannotBeRefused(action)) return navigation.dispatch(action);
    if (asking.current) return;
    asking.current = true;
    const wasInFront = navigation.isFocused();
    const leaves = await agrees().finally(() => {
      asking.current = false;
    });
    if (!leaves || isClosing()) return;
    if (!wasInFront || navigation.isFocused()) return navigation.dispatch(action);
    // A link or a notice has opened another screen over the question. The step back would close that one.
    allowed.current = true;
    navigation.dispatch({ ...StackActions.pop(), target: navigation.getState()?.key });
  });

  return () => {
    allowed.current = true;
    question.current?.abort();
  };
}

/** No screen may hold on to a session that is over, or keep the person from a privacy policy that is pending. */
function cannotBeRefused({ type, payload, unguarded }: NavigationAction & { unguarded?: boolean }): boolean {
  const root = type === 'RESET' && (payload as { routes: { name: string }[] }).routes[0]?.name;
  return !!unguarded || root === 'login' || root === 'initialAssistant';
}
