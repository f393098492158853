import { AFTER_FIRST_UNLOCK, deleteItemAsync, getItemAsync, setItemAsync, WHEN_UNLOCKED } from 'expo-secure-store';

/** One secret text for each service, kept under the service's name as its user name. */
export type SecureStore = {
  get(service: string): Promise<string | null>;
  set(service: string, secret: string, readable: 'always' | 'whenUnlocked'): Promise<void>;
  remove(service: string): Promise<void>;
};

export const secureStore: SecureStore = {
  get: (service) => getItemAsync(service, { keychainService: service }),
  set: (service, secret, readable) =>
    setItemAsync(service, secret, {
      keychainService: service,
      keychainAccessible: readable === 'always' ? AFTER_FIRST_UNLOCK : WHEN_UNLOCKED,
    }),
  remove: (service) => deleteItemAsync(service, { keychainService: service }),
};
