/*
 * Asks the browser for permission and position; a permission check that fails counts as not
 * granted.
 */
import type { Geolocation } from './geolocation';
import { permissions } from './permissions';

export const geolocation: Geolocation = {
  hasPermission: async () => (await permissions.check('location').catch(() => 'unavailable')) === 'granted',
  currentPosition: () => new Promise((resolve, reject) => navigator.geolocation.getCurrentPosition(resolve, reject)),
};
