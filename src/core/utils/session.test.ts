import { expect, test, vi } from 'vitest';
import { device } from '@/platform/device';
import { deviceUniqueId, getDeviceUniqueId } from './deviceId';
import { normalizeQuelvaUrlImage } from './imageUrl';
import { isInvalidTokenError } from './isInvalidTokenError';

const credentials = vi.hoisted((): { token?: string } => ({}));
vi.mock('@/core/store/selectors', () => ({ getUserBasicCredentialFromStore: () => credentials }));

test.each([
  ['a$&b', '/p?t=__TOKEN__&u=__TOKEN__', '/p?t=a$&b&u=__TOKEN__'],
  [undefined, '/p?t=__TOKEN__', '/p?t=__TOKEN__'],
  ['abc', undefined, undefined],
])('with the token %s the picture %s loads from %s', (token, given, url) => {
  credentials.token = token;
  expect(normalizeQuelvaUrlImage(given)).toBe(url);
});

const expired = 'TOKEN inválido: caducado';
test.each([
  [expired, true],
  [{ text: expired }, true],
  [{ text: 'Otro', error: { error: expired } }, false],
  [{ text: '', error: { error: expired } }, true],
  [{ text: { code: 1 }, error: { error: expired } }, true],
  [{ error: { error: { code: 1 } } }, false],
  [{ error: null }, false],
])('%j is an expired session: %s', (failure, isExpired) => {
  expect(isInvalidTokenError(failure)).toBe(isExpired);
});

test("a device that won't tell its id goes by the time, for good", async () => {
  vi.useFakeTimers({ now: 1234 });
  vi.spyOn(device, 'uniqueId').mockRejectedValueOnce(new Error('no service'));
  await getDeviceUniqueId();
  await getDeviceUniqueId();
  expect(deviceUniqueId()).toBe(1234);
});
