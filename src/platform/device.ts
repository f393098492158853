import { getAndroidId, getIosIdForVendorAsync, nativeBuildVersion } from 'expo-application';
import Constants from 'expo-constants';
import { brand, modelName, osVersion, platformApiLevel } from 'expo-device';
import { Platform } from 'react-native';
import { initialWindowMetrics } from 'react-native-safe-area-context';
import { isIOS } from './os';

export type Device = {
  uniqueId(): Promise<string>;
  userAgent(): Promise<string>;
  brand: string;
  model: string;
  /** The version that people know the system by: "16". */
  osVersion: string;
  /** The API level on Android, the system's version on iOS. */
  systemVersion: string | number;
  buildNumber: string;
  /** 0 on iOS. */
  apiLevel: number;
  hasNotch: boolean;
  hasDynamicIsland: boolean;
};

// An iPhone's cut-out shows in its top inset: 20 points without one, 44 to 50 with a notch, more with an island.
const iPhoneTopInset = isIOS ? (initialWindowMetrics?.insets.top ?? 0) : 0;

function told(answer: string | null): string {
  if (!answer) throw new Error('The device gave no answer');
  return answer;
}

export const device: Device = {
  uniqueId: async () => told(isIOS ? await getIosIdForVendorAsync() : getAndroidId()),
  // It holds the model's name, and Android refuses to send any request with a header that is not plain ASCII.
  userAgent: async () => told(await Constants.getWebViewUserAgentAsync()).replace(/[^ -~]/g, '?'),
  brand: brand ?? '',
  model: modelName ?? '',
  osVersion: osVersion ?? '',
  systemVersion: Platform.Version,
  buildNumber: nativeBuildVersion ?? '',
  apiLevel: platformApiLevel ?? 0,
  hasNotch: iPhoneTopInset >= 44,
  hasDynamicIsland: iPhoneTopInset > 50,
};
