import type { SecureStore } from './secureStore';

// A browser has no keychain. The prefix keeps these entries apart from the key-value store and its wipe.
const PREFIX = 'quelva-secure:';

export const secureStore: SecureStore = {
  get: async (service) => localStorage.getItem(PREFIX + service),
  set: async (service, secret) => localStorage.setItem(PREFIX + service, secret),
  remove: async (service) => localStorage.removeItem(PREFIX + service),
};
