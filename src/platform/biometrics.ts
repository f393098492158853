import {
  authenticateAsync,
  cancelAuthenticate,
  hasHardwareAsync,
  isEnrolledAsync,
  type LocalAuthenticationError,
} from 'expo-local-authentication';
import { isIOS } from './os';

export type BiometricFailure =
  | 'lockedBriefly'
  | 'lockedUntilPassword'
  /** Nothing enrolled, no sensor, or a sensor that is out of order. */
  | 'unavailable'
  /** Also when the person chose the system's fallback. */
  | 'cancelled'
  | 'other';

export type BiometricAnswer = 'recognised' | BiometricFailure;

export type Biometrics = {
  hasUsableSensor(): Promise<boolean>;
  prompt(texts: { description: string; cancel: string }): Promise<BiometricAnswer>;
  /** Withdraws an open prompt. */
  release(): void;
};

const FAILURES: Partial<Record<LocalAuthenticationError, BiometricFailure>> = {
  // The library reports both kinds of lock-out alike. iOS has only the lasting one; Android begins with the brief one.
  lockout: isIOS ? 'lockedUntilPassword' : 'lockedBriefly',
  not_enrolled: 'unavailable',
  not_available: 'unavailable',
  passcode_not_set: 'unavailable',
  user_cancel: 'cancelled',
  user_fallback: 'cancelled',
};

export const biometrics: Biometrics = {
  hasUsableSensor: async () => (await hasHardwareAsync()) && (await isEnrolledAsync()),
  async prompt({ description, cancel }) {
    const result = await authenticateAsync({
      promptMessage: description,
      cancelLabel: cancel,
      disableDeviceFallback: true,
    });
    return result.success ? 'recognised' : (FAILURES[result.error] ?? 'other');
  },
  release() {
    if (!isIOS) cancelAuthenticate().catch(() => {});
  },
};
