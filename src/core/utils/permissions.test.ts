import { afterEach, expect, it, vi } from 'vitest';
import { device } from '@/platform/device';
import { permissions } from '@/platform/permissions';
import {
  checkBiomtricPermission,
  checkCameraPermission,
  checkMicrophonePermission,
  checkNotificationPermission,
  checkStoragePermission,
  type PermissionResult,
} from './permissions';

const { apiLevel } = device;
afterEach(() => Object.assign(device, { apiLevel }));

type Answer = PermissionResult | 'fails';
const answering = (answer: Answer) => async () => (answer === 'fails' ? Promise.reject(new Error('no')) : answer);
const storageOn = (level: number, checkOnly?: boolean) => () => {
  device.apiLevel = level;
  return checkStoragePermission(checkOnly);
};

it.each<[string, () => Promise<PermissionResult>, Answer, Answer | 'not asked', PermissionResult]>([
  ['a held permission', checkCameraPermission, 'granted', 'not asked', 'granted'],
  ['a missing one', checkCameraPermission, 'denied', 'blocked', 'blocked'],
  ['a failed check', checkCameraPermission, 'fails', 'granted', 'granted'],
  ['a failed request', checkNotificationPermission, 'denied', 'fails', 'unavailable'],
  ['only checking', () => checkMicrophonePermission(true), 'denied', 'not asked', 'denied'],
  ['biometrics on Android', checkBiomtricPermission, 'fails', 'not asked', 'granted'],
  ['storage from Android 11 on', storageOn(30), 'denied', 'not asked', 'granted'],
  ['older storage, only checking', storageOn(29, true), 'fails', 'not asked', 'denied'],
  ['older storage, refused', storageOn(29), 'denied', 'blocked', 'denied'],
  ['older storage, given', storageOn(29), 'denied', 'granted', 'granted'],
])('%s', async (_, obtain, checked, requested, result) => {
  vi.spyOn(permissions, 'check').mockImplementation(answering(checked));
  const request = vi.spyOn(permissions, 'request');
  if (requested !== 'not asked') request.mockImplementation(answering(requested));
  expect(await obtain()).toBe(result);
  expect(request).toHaveBeenCalledTimes(requested === 'not asked' ? 0 : 1);
});
