import { getCrashlytics, recordError, setAttribute, setUserId } from '@react-native-firebase/crashlytics';
import { withFirebase } from './firebase';

export type CrashReporter = {
  setUserId(id: string): void;
  setAttribute(name: string, value: string): void;
  recordError(error: Error): void;
};

// Left to itself the library would record every uncaught error as a crash, tokens and all: firebase.json stops that.
export const crashReporter: CrashReporter = {
  setUserId: (id) => void withFirebase(() => setUserId(getCrashlytics(), id)),
  setAttribute: (name, value) => void withFirebase(() => setAttribute(getCrashlytics(), name, value)),
  recordError: (error) => void withFirebase(() => recordError(getCrashlytics(), error)),
};
