import type { PermissionName, PermissionResult, Permissions } from './permissions';
import { expose } from './twins';

export type PermissionsTwin = {
  /** Results that stand in for the browser's own. */
  results: Partial<Record<PermissionName, PermissionResult>>;
  /** What the person was asked for, in order. */
  requested: PermissionName[];
};

const twin = expose('permissions', { results: {}, requested: [] });
// The twins of notices and files need no leave from the browser.
const FIXED: PermissionsTwin['results'] = { notifications: 'granted', storage: 'granted', faceId: 'unavailable' };
const RESULTS = { granted: 'granted', prompt: 'denied', denied: 'blocked' } as const;

const known = (name: PermissionName) => twin.results[name] ?? FIXED[name];

async function askForMedia(constraints: MediaStreamConstraints): Promise<PermissionResult> {
  try {
    for (const track of (await navigator.mediaDevices.getUserMedia(constraints)).getTracks()) track.stop();
    return 'granted';
  } catch (error) {
    return error instanceof Error && error.name === 'NotAllowedError' ? 'blocked' : 'unavailable';
  }
}

const askForLocation = () =>
  new Promise<PermissionResult>((resolve) =>
    navigator.geolocation.getCurrentPosition(
      () => resolve('granted'),
      // A position can also fail to come when the permission was given.
      (error) => resolve(error.code === error.PERMISSION_DENIED ? 'blocked' : permissions.check('location')),
      { timeout: 5000, maximumAge: Number.POSITIVE_INFINITY },
    ),
  );

export const permissions: Permissions = {
  async check(name) {
    const browserName = (name === 'location' ? 'geolocation' : name) as PermissionDescriptor['name'];
    return known(name) ?? RESULTS[(await navigator.permissions.query({ name: browserName })).state];
  },
  async request(name) {
    twin.requested.push(name);
    if (name === 'location') return known(name) ?? askForLocation();
    return known(name) ?? askForMedia(name === 'camera' ? { video: true } : { audio: true });
  },
};
