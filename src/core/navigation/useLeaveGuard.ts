import { type NavigationAction, useNavigation, usePreventRemove } from '@react-navigation/native';
import { useRef } from 'react';

/**
 * While `active`, leaving the screen by its header, the system's back or code first asks `mayLeave`.
 * Returns `allowLeaving`, for a screen that has saved and is about to close itself.
 */
export function useLeaveGuard(active: boolean, mayLeave: () => Promise<boolean>): () => void {
  const navigation = useNavigation();
  const allowed = useRef(false);
  const asking = useRef(false);

  usePreventRemove(active, async ({ data: { action } }) => {
    if (allowed.current || cannotBeRefused(action)) return navigation.dispatch(action);
    if (asking.current) return;
    asking.current = true;
    const leaves = await mayLeave().finally(() => {
      asking.current = false;
    });
    if (leaves) navigation.dispatch(action);
  });

  return () => {
    allowed.current = true;
  };
}

/** No screen may hold on to a session that is over, or keep the person from a privacy policy that is pending. */
function cannotBeRefused({ type, payload, unguarded }: NavigationAction & { unguarded?: boolean }): boolean {
  const root = type === 'RESET' && (payload as { routes: { name: string }[] }).routes[0]?.name;
  return !!unguarded || root === 'login' || root === 'initialAssistant';
}
