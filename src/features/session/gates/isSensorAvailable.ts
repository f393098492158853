/*
 * Tells whether the phone has a usable biometric sensor, taking a failed check as a no.
 */
import { biometrics } from '@/platform/biometrics';
import { device } from '@/platform/device';
import { isIOS } from '@/platform/os';

const FIRST_API_LEVEL_WITH_SENSORS = 23;

export async function isSensorAvailable(): Promise<boolean> {
  if (!isIOS && device.apiLevel < FIRST_API_LEVEL_WITH_SENSORS) return false;
  return biometrics.hasUsableSensor().catch(() => false);
}
