/*
 * Checks and requests permissions through one table that holds a pair of functions for each name.
 * The libraries behind it answer in different shapes, so each answer is mapped to the shared
 * result words before `permissions` returns it. No result is kept here: each call asks the library
 * again.
 */
import { Camera } from 'expo-camera';
import { hasHardwareAsync } from 'expo-local-authentication';
import { getForegroundPermissionsAsync, requestForegroundPermissionsAsync } from 'expo-location';
// biome-ignore lint/correctness/useReactNativePlatformComponents: only Android is ever asked for the storage permission
import { type Permission, PermissionsAndroid } from 'react-native';
import notifee, { AuthorizationStatus, type NotificationSettings } from 'react-native-notify-kit';

export type PermissionName = 'camera' | 'microphone' | 'location' | 'faceId' | 'notifications' | 'storage';
export type PermissionResult = 'granted' | 'denied' | 'blocked' | 'limited' | 'unavailable';

export type Permissions = {
  /** Never shows anything. */
  check(name: PermissionName): Promise<PermissionResult>;
  /**
   * For `faceId` this prompts for nothing: it runs the same hardware test as `check`.
   */
  request(name: PermissionName): Promise<PermissionResult>;
};

/**
 * `denied` means that the system may still be asked again, `blocked` that it may not.
 */
const fromExpo = ({ granted, canAskAgain }: { granted: boolean; canAskAgain: boolean }): PermissionResult => {
  if (granted) return 'granted';
  return canAskAgain ? 'denied' : 'blocked';
};
/**
 * The statuses are compared as numbers: `AUTHORIZED` and anything higher pass, all lower ones give
 * `denied`. Notifications therefore never come out as `blocked`.
 */
const fromSettings = ({ authorizationStatus }: NotificationSettings): PermissionResult =>
  authorizationStatus >= AuthorizationStatus.AUTHORIZED ? 'granted' : 'denied';

// iOS asks for Face ID by itself at the first use.
const faceId = async (): Promise<PermissionResult> => ((await hasHardwareAsync()) ? 'granted' : 'unavailable');

const STORAGE: Permission[] = ['android.permission.WRITE_EXTERNAL_STORAGE', 'android.permission.READ_EXTERNAL_STORAGE'];

/**
 * Typed by both unions, so a new permission name or method does not compile until it has its entry
 * here.
 */
const facilities: Record<PermissionName, Record<keyof Permissions, () => Promise<PermissionResult>>> = {
  camera: {
    check: () => Camera.getCameraPermissionsAsync().then(fromExpo),
    request: () => Camera.requestCameraPermissionsAsync().then(fromExpo),
  },
  microphone: {
    check: () => Camera.getMicrophonePermissionsAsync().then(fromExpo),
    request: () => Camera.requestMicrophonePermissionsAsync().then(fromExpo),
  },
  location: {
    check: () => getForegroundPermissionsAsync().then(fromExpo),
    request: () => requestForegroundPermissionsAsync().then(fromExpo),
  },
  faceId: { check: faceId, request: faceId },
  notifications: {
    check: () => notifee.getNotificationSettings().then(fromSettings),
    request: () => notifee.requestPermission({ alert: true, badge: true, sound: true }).then(fromSettings),
  },
  storage: {
    async check() {
      const held = await Promise.all(STORAGE.map((permission) => PermissionsAndroid.check(permission)));
      // One of the two is enough: `[false, true]` gives `granted`.
      return held.includes(true) ? 'granted' : 'denied';
    },
    async request() {
      const answers = await PermissionsAndroid.requestMultiple(STORAGE);
      // A refusal for good, which Android answers with `never_ask_again`, also ends as `denied`,
      // so callers cannot tell it from a plain refusal.
      return Object.values(answers).includes('granted') ? 'granted' : 'denied';
    },
  },
};

export const permissions: Permissions = {
  check: (name) => facilities[name].check(),
  request: (name) => facilities[name].request(),
};
