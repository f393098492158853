/*
 * Settles the system once, at load; whatever is not iOS counts as Android.
 */
import { Platform } from 'react-native';

export type OS = 'android' | 'ios';

export const os: OS = Platform.OS === 'ios' ? 'ios' : 'android';
export const isIOS: boolean = os === 'ios';
