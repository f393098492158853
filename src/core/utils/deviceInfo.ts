import { device } from '@/platform/device';
import { os } from '@/platform/os';

/** How the device describes itself when it registers for push: "brand model (ANDROID 16)". */
export function getDeviceModelInfo(): string {
  return `${device.brand} ${device.model} (${os.toUpperCase()} ${device.osVersion})`;
}

export function isIpad(): boolean {
  return device.model.includes('iPad');
}
