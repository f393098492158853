/*
 * Checks the iOS header height, with the platform and the device replaced by mocks.
 */
import { expect, test, vi } from 'vitest';
import { device } from '@/platform/device';
import { getHeaderHeight } from './measures';

vi.mock('@/platform/os', () => ({ os: 'ios', isIOS: true }));
vi.mock('@/platform/device', () => ({ device: {} }));

// 47 + 44 is 91, and on an iPad 24 + 50 is 74; an inset of 59 has a fixed height.
test.each([
  ['iPhone 15', 59, 97.67],
  ['iPhone 13', 47, 91],
  ['iPad Air', 24, 74],
])('on an %s with a status bar of %d the header is %d high', (model, statusBar, height) => {
  device.model = model;
  expect(getHeaderHeight(statusBar)).toBe(height);
});
