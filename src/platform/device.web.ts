import type { Device } from './device';

const ID_KEY = 'quelva-device-id';
const API_LEVEL = 36;

export const device: Device = {
  // Each tab is a device of its own: with a shared id, one tab would take the other's events for its own echoes.
  async uniqueId() {
    const id = sessionStorage.getItem(ID_KEY) ?? crypto.getRandomValues(new BigUint64Array(1)).join('');
    sessionStorage.setItem(ID_KEY, id);
    return id;
  },
  userAgent: async () => navigator.userAgent,
  brand: 'Web',
  model: 'Browser',
  osVersion: '16',
  systemVersion: API_LEVEL,
  buildNumber: '1',
  apiLevel: API_LEVEL,
  hasNotch: false,
  hasDynamicIsland: false,
};
