/*
 * Checks which headers a picture request carries before and after the user agent is known.
 */
import { expect, test, vi } from 'vitest';
import { AppConfig } from '@/core/AppConfig';
import { getUserAgent } from '@/core/LocalStore';
import { pictureRequest } from './pictureRequest';

// Vitest lifts these mocks above the imports, so the tested module loads with them.
vi.mock('@/platform/pictureHeaders', () => ({ setsPictureHeaders: true }));
vi.mock('@/core/LocalStore', () => ({ getUserAgent: vi.fn(async () => 'Phone (QuelvaApp)') }));

test("the phone's pictures carry the referer at once, and the user agent after its one reading", async () => {
  // The source's own headers are replaced, not merged.
  const source = { uri: 'https://files.test/1', headers: { Other: 'replaced' } };
  const Referer = AppConfig.connectionWS.url;
  expect(pictureRequest(source)).toEqual({ uri: source.uri, headers: { Referer } });
  // One microtask turn lets the mocked reading settle and its result be stored.
  await Promise.resolve();
  expect(pictureRequest(source).headers).toEqual({ Referer, 'User-Agent': 'Phone (QuelvaApp)' });
  expect(getUserAgent).toHaveBeenCalledOnce();
});
