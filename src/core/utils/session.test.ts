import { expect, test, vi } from 'vitest';
import { device } from '@/platform/device';
import { deviceUniqueId, getDeviceUniqueId } from './deviceId';
import { normalizeQuelvaUrlImage } from './imageUrl';
import { isInvalidTokenError } from './isInvalidTokenError';

const credentials = vi.hoisted((): { token?: string } => ({}));
vi.mock('@/core/store/selectors', () => ({ getUserBasicCredentialFromStore: () => credentials }));
vi.mock('../hosts', () => ({
  serviceHost: () => 'https://ws.quelva.test:443',
  filesHost: () => 'https://files.quelva.test:8443',
  webHost: () => '',
}));

const own = 'https://ws.quelva.test';

test.each([
  ['a$&b', `${own}/p?t=__TOKEN__&u=__TOKEN__`, `${own}/p?t=a$&b&u=__TOKEN__`],
  ['abc', `${own}:443/p?t=__TOKEN__`, `${own}:443/p?t=abc`],
  ['abc', 'https://Files.quelva.test:8443/p/__TOKEN__', 'https://Files.quelva.test:8443/p/abc'],
  [undefined, `${own}/p?t=__TOKEN__`, `${own}/p?t=__TOKEN__`],
  ['abc', undefined, undefined],
])('with the token %s the picture %s loads from %s', (token, given, url) => {
  credentials.token = token;
  expect(normalizeQuelvaUrlImage(given)).toBe(url);
});

test.each([
  'https://evil.test/p?t=__TOKEN__',
  'https://ws.quelva.test@evil.test/?t=__TOKEN__',
  'https://ws.quelva.test:443@evil.test/?t=__TOKEN__',
  'https://ws.quelva.test.evil.test/?t=__TOKEN__',
  'https://ws.quelva.test\\@evil.test/?t=__TOKEN__',
  'https://evil.test\\@ws.quelva.test/?t=__TOKEN__',
  'https://evil.test#@ws.quelva.test/?t=__TOKEN__',
  ' https://ws.quelva.test/?t=__TOKEN__',
  'https:\\\\evil.test/?t=__TOKEN__',
  '//evil.test/?t=__TOKEN__',
  'http://ws.quelva.test/?t=__TOKEN__',
  'https://ws.quelva.test:8443/?t=__TOKEN__',
  'https://files.quelva.test/?t=__TOKEN__',
  'https://ws.quelva.test/go?to=https://evil.test/?t=__TOKEN__',
  'https://ws.quelva.test/go?to=https%3A%2F%2Fevil.test%2F__TOKEN__',
  'https://ws.quelva.test/go?to=//evil.test/__TOKEN__',
  'data:text/html,__TOKEN__',
])('%s gets no token', (url) => {
  credentials.token = 'abc';
  expect(normalizeQuelvaUrlImage(url)).toBe(url);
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
