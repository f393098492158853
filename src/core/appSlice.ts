/*
 * Holds the state that concerns the app as a whole: the version check, the move between foreground
 * and background, the network report and a message to show. Apart from APP_RESET, each handler
 * returns just the fields it changes.
 */
import type { AppStateName } from '@/platform/appState';
import type { NetworkReport } from '@/platform/network';
import { defineSlice } from './store/defineSlice';

export type VersionRecord = { version?: string; outdated?: boolean; deprecated?: boolean };

export type InfoMessage = { title?: string; html: string; createdAt: number };

type Foreground = {
  currentStateApp: AppStateName;
  /** When the app last left the "active" state. */
  updatedLastTime: number;
  needShowSecurityBiometricModal: boolean;
  appInBackgroundDate: number | null;
};

type AppState = Foreground & {
  version: VersionRecord | null;
  networkStatus: NetworkReport | null;
  networkStatusUpdated: number | null;
  infoMessage: InfoMessage | null;
};

/**
 * A function, because updatedLastTime must be the time of the call: once when the slice is defined
 * and again at each APP_RESET.
 */
const initial = (): AppState => ({
  version: null,
  currentStateApp: 'active',
  updatedLastTime: Date.now(),
  needShowSecurityBiometricModal: false,
  appInBackgroundDate: null,
  networkStatus: null,
  networkStatusUpdated: null,
  infoMessage: null,
});

export const appSlice = defineSlice(initial(), null, {
  APP_CHECK_VERSION: (_, { version, outdated, deprecated }: VersionRecord) => ({
    version: { version, outdated, deprecated },
  }),
  // A failed check blocks nobody: it counts as neither outdated nor deprecated.
  APP_CHECK_VERSION_ERROR: () => ({ version: { outdated: false, deprecated: false } }),
  // A network report does not survive a change of foreground state, and its stamp starts over from
  // null.
  APP_UPDATE_STATE: (_, foreground: Foreground) => ({ ...foreground, networkStatus: null, networkStatusUpdated: null }),
  // With a stamp of 1000 and the clock still at 1000, the next is max(1000, 1001) = 1001. A clock
  // that was set back cannot lower it either.
  APP_NETWORK_STATUS: (state, { networkStatus }: { networkStatus: NetworkReport | null }) => ({
    networkStatus,
    // Readers tell reports apart by this stamp, also two of the same millisecond.
    networkStatusUpdated: Math.max(Date.now(), (state.networkStatusUpdated ?? 0) + 1),
  }),
  APP_SHOW_INFO_MESSAGE: (_, { title, html, createdAt }: InfoMessage) => ({ infoMessage: { title, html, createdAt } }),
  APP_RESET_INFO_MESSAGE: () => ({ infoMessage: null }),
  APP_RESET_SHOW_SECURITY_BIOMETRIC_MODAL: () => ({ needShowSecurityBiometricModal: false, appInBackgroundDate: null }),
  APP_RESET: initial,
});
