import { device } from '@/platform/device';
import { isIOS } from '@/platform/os';
import { type PermissionName, type PermissionResult, permissions } from '@/platform/permissions';

export type { PermissionResult };

/** From Android 11 on, an app needs no permission for its own files. */
const SCOPED_STORAGE_API_LEVEL = 30;

const unavailable = (): PermissionResult => 'unavailable';

/** Shows nothing but the system's request: explaining a refusal is the caller's matter. */
async function obtain(name: PermissionName, checkOnly = false): Promise<PermissionResult> {
  const status = await permissions.check(name).catch(unavailable);
  return status === 'granted' || checkOnly ? status : permissions.request(name).catch(unavailable);
}

export const checkCameraPermission = () => obtain('camera');
export const checkMicrophonePermission = (checkOnly = false) => obtain('microphone', checkOnly);
export const checkLocationPermission = () => obtain('location');
export const checkNotificationPermission = (checkOnly = false) => obtain('notifications', checkOnly);
export const checkBiomtricPermission = async (): Promise<PermissionResult> => (isIOS ? obtain('faceId') : 'granted');

export async function checkStoragePermission(checkOnly = false): Promise<PermissionResult> {
  if (device.apiLevel >= SCOPED_STORAGE_API_LEVEL) return 'granted';
  return (await obtain('storage', checkOnly)) === 'granted' ? 'granted' : 'denied';
}
