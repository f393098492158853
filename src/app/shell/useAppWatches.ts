/*
 * Starts the watches that last as long as the window and passes what they report to the store.
 * Foreground changes are dispatched at once, the version check follows after half a second, and
 * the network is watched from three seconds on, with offline reports held back. A separate effect
 * hands a version from the store to the update handling. Closing the window stops the watches and
 * resets the store.
 */
import { useEffect, useRef } from 'react';
import { clearState } from '@/core/navigation/routerSlice';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { resetStates } from '@/core/store/resetStates';
import type { Dispatch } from '@/core/store/store';
import { checkAppVersion, handleNeedUpdateApp } from '@/features/session/actions/version';
import { appState } from '@/platform/appState';
import { type NetworkReport, network } from '@/platform/network';
import { notices } from '@/platform/notices';
import { isIOS } from '@/platform/os';
import { push } from '@/platform/push';
import { setNetworkStatus, updateCurrentStateApp } from './appLifecycle';

const VERSION_CHECK_DELAY_MS = 500;
const NETWORK_WATCH_DELAY_MS = 3000;
const OFFLINE_HOLD_MS = 3000;

/**
 * One of the two flags is enough to count as online; a missing report counts as offline.
 */
export const isOnline = (report?: NetworkReport | null) => !!(report?.isConnected || report?.isInternetReachable);

/** An offline spell that ends within the hold never reaches the store. */
function watchNetwork(dispatch: Dispatch) {
  let heldReport: ReturnType<typeof setTimeout> | undefined;
  let unsubscribe: (() => void) | undefined;
  const start = setTimeout(() => {
    unsubscribe = network.subscribe((report) => {
      // Every report replaces the one on hold. Offline at 0 ms and online at 2000 dispatches only
      // the online one; two offline reports at 0 and 2000 dispatch the second, at 5000.
      clearTimeout(heldReport);
      if (isOnline(report)) dispatch(setNetworkStatus(report));
      else heldReport = setTimeout(() => dispatch(setNetworkStatus(report)), OFFLINE_HOLD_MS);
    });
  }, NETWORK_WATCH_DELAY_MS);
  return () => {
    clearTimeout(start);
    clearTimeout(heldReport);
    // Closing before the start timer has fired leaves nothing to unsubscribe, and the cleared
    // timer can no longer subscribe.
    unsubscribe?.();
  };
}

/** What the app watches while its window is open: its version, the network, foreground and background. */
export function useAppWatches() {
  const dispatch = useAppDispatch();
  const version = useAppSelector((state) => state.app.version);
  const handledVersion = useRef<string>(undefined);

  useEffect(() => {
    // The ref holds the version's text, so a new object in the store with the same version is not
    // handled again.
    if (!version || version.version === handledVersion.current) return;
    handledVersion.current = version.version;
    void handleNeedUpdateApp(version);
  }, [version]);

  useEffect(() => {
    const stopAppState = appState.subscribe((state) => dispatch(updateCurrentStateApp(state)));
    const versionCheck = setTimeout(() => dispatch(checkAppVersion()), VERSION_CHECK_DELAY_MS);
    const stopNetwork = watchNetwork(dispatch);
    // The window closes, but the process and its store may live on until the next one opens.
    return () => {
      if (!isIOS) {
        void notices.takeInitial();
        void push.takeInitial();
      }
      stopAppState();
      dispatch(clearState());
      dispatch(resetStates());
      // The cleanup runs in one go, so no timer can fire between the reset above and its
      // cancelling here.
      clearTimeout(versionCheck);
      stopNetwork();
    };
  }, [dispatch]);
}
