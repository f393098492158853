/*
 * Remembers failed avatar addresses for the whole app and tells mounted avatars when that memory
 * changes. The first failure starts a watch on the store's network state; a connection after a
 * loss, or the session's end, clears everything.
 */
import { useSyncExternalStore } from 'react';
import { onSessionEnd } from '@/core/sessionScope';
import { getStore } from '@/core/store/store';
import { createListeners } from '@/platform/listeners';

/** Addresses whose picture has failed for good: no avatar asks for them again, until the network returns. */
const givenUp = new Set<string>();
const avatars = createListeners<void>();
/**
 * Set while a watch runs, so there is at most one subscription.
 */
let stopWatching: (() => void) | undefined;

function forgetAll() {
  stopWatching?.();
  stopWatching = undefined;
  givenUp.clear();
  avatars.emit();
}

function watchNetwork() {
  const store = getStore();
  let wasOffline = false;
  const look = () => {
    const report = store.getState().app.networkStatus;
    if (!report) return;
    if (report.isConnected === false || report.isInternetReachable === false) wasOffline = true;
    else if (wasOffline) forgetAll();
  };
  // Notes a loss that came before the watch. It cannot clear anything yet, as `wasOffline` starts
  // false.
  look();
  return store.subscribe(look);
}

export function giveUpAvatar(uri: string) {
  givenUp.add(uri);
  stopWatching ??= watchNetwork();
  avatars.emit();
}

export const useAvatarCanShow = (uri: string) =>
  useSyncExternalStore(avatars.add, () => uri !== '' && !givenUp.has(uri));

onSessionEnd(forgetAll);
