import { AccessibilityInfo } from 'react-native';
import { toasts } from './noticeList';

/** A short text at the top of the screen. It takes the place of the one before. */
export function showToast(text: string, ms = 2000) {
  const toast = { text };
  toasts.set([toast]);
  AccessibilityInfo.announceForAccessibility(text);
  setTimeout(() => toasts.remove(toast), ms);
}
