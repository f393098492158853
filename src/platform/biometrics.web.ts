import type { BiometricAnswer, Biometrics } from './biometrics';
import { expose } from './twins';

export type BiometricsTwin = {
  /** A browser has none, unless a test gives it one. */
  hasSensor: boolean;
  /** The description of the prompt that is open. */
  prompting: string | null;
  /** Ends the open prompt. */
  answer(answer: BiometricAnswer): void;
};

let settle: ((answer: BiometricAnswer) => void) | undefined;

const twin: BiometricsTwin = expose('biometrics', {
  hasSensor: false,
  prompting: null,
  answer(answer) {
    twin.prompting = null;
    settle?.(answer);
  },
});

export const biometrics: Biometrics = {
  hasUsableSensor: async () => twin.hasSensor,
  async prompt({ description }) {
    if (!twin.hasSensor) return 'unavailable';
    twin.prompting = description;
    return new Promise((resolve) => {
      settle = resolve;
    });
  },
  release: () => twin.answer('cancelled'),
};
