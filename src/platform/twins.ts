/*
 * Gathers the types of the browser's twins under one name each and publishes the running twins on
 * `window`. A twin's module passes its object to `expose`, which lays any presets over it and then
 * adds it to `window.quelva`. The name ties each twin to its type, so a wrong pairing does not
 * compile.
 */
import type { AnalyticsTwin } from './analytics.web';
import type { AppStateTwin } from './appState.web';
import type { BackgroundUploadTwin } from './backgroundUpload.web';
import type { BiometricsTwin } from './biometrics.web';
import type { CloseAppTwin } from './closeApp.web';
import type { CrashReporterTwin } from './crashReporter.web';
import type { ImageCacheTwin } from './imageCache.web';
import type { LinkingTwin } from './linking.web';
import type { NavigationHandles } from './navigationHandles';
import type { NetworkTwin } from './network.web';
import type { NoticesTwin } from './notices.web';
import type { OpenFileTwin } from './openFile.web';
import type { OrientationTwin } from './orientation.web';
import type { SystemTwin } from './os.web';
import type { PermissionsTwin } from './permissions.web';
import type { PushTwin } from './push.web';
import type { QrCameraTwin } from './QrCamera.web';
import type { ReceivedSharesTwin } from './receivedShares.web';
import type { ShareTwin } from './share.web';
import type { SpeechTwin } from './speech.web';
import type { StoreHandles } from './storeHandles';

/** What the browser's stand-ins for the phone let a test read and steer, as `window.quelva`. */
export interface Twins {
  analytics: AnalyticsTwin;
  appState: AppStateTwin;
  backgroundUpload: BackgroundUploadTwin;
  biometrics: BiometricsTwin;
  closeApp: CloseAppTwin;
  crashReporter: CrashReporterTwin;
  imageCache: ImageCacheTwin;
  linking: LinkingTwin;
  navigation: NavigationHandles;
  network: NetworkTwin;
  notices: NoticesTwin;
  orientation: OrientationTwin;
  openFile: OpenFileTwin;
  permissions: PermissionsTwin;
  push: PushTwin;
  receivedShares: ReceivedSharesTwin;
  qrCamera: QrCameraTwin;
  share: ShareTwin;
  speech: SpeechTwin;
  store: StoreHandles;
  system: SystemTwin;
}

/** Set as `window.quelvaPresets` before the app loads: the state in which the phone is found at a cold start. */
export type TwinPresets = { [Name in keyof Twins]?: Partial<Twins[Name]> };

declare global {
  // `quelva` is typed as always there and complete, yet it fills up one `expose` at a time, so a
  // twin can be read only after its own call.
  interface Window {
    quelva: Twins;
    quelvaPresets?: TwinPresets;
  }
}

/**
 * Changes the twin in place and returns that same object, so what a test alters through
 * `window.quelva` is what the holder of the returned twin sees.
 */
export function expose<Name extends keyof Twins>(name: Name, twin: Twins[Name]): Twins[Name] {
  // The copy is shallow: a preset with a nested object replaces that whole object. Without presets
  // `Object.assign` skips the undefined source.
  Object.assign(twin, window.quelvaPresets?.[name]);
  // Twins exposed earlier are carried over into a new object; on the first call there is nothing
  // to spread.
  window.quelva = { ...window.quelva, [name]: twin };
  return twin;
}
