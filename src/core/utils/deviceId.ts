import { device } from '@/platform/device';

let DEVICE_UNIQUE_ID: string | number | undefined;

/** Asked once at start. A device that won't tell its id goes by the time at which it was asked. */
export async function getDeviceUniqueId(): Promise<void> {
  const askedAt = Date.now();
  try {
    DEVICE_UNIQUE_ID ??= await device.uniqueId();
  } catch {
    DEVICE_UNIQUE_ID ??= askedAt;
  }
}

/** Undefined until `getDeviceUniqueId` has settled. */
export function deviceUniqueId(): string | number | undefined {
  return DEVICE_UNIQUE_ID;
}
