/*
 * Checks the daily picture's download against a renewed store and a mocked files.download: first
 * the flag it returns, then whether needUptateBackgroundImage asks for another try.
 */
import { freshStore } from '@test/store';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { endSessionScope } from '@/core/sessionScope';
import { files } from '@/platform/files';
import { downloadPicture, needUptateBackgroundImage } from './dailyPicture';

const DATE = '26-12-2026';
const whole = { size: 1, headers: {} };

beforeEach(freshStore);
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

test.each([
  ['a picture', async () => whole, true, false],
  ['a refusal', () => Promise.reject({ status: 404 }), false, false],
  ['no answer', () => Promise.reject(new TypeError('Failed to fetch')), false, true],
])('after %s', async (_, answer, saved, asksAgain) => {
  // Fakes the date alone: promises run as usual while the clock stands still, so the recorded time
  // is exactly the one the steps below count from.
  vi.useFakeTimers({ toFake: ['Date'] });
  vi.spyOn(files, 'download').mockImplementation(answer);
  expect(await downloadPicture(DATE, 7)).toBe(saved);
  vi.setSystemTime(Date.now() + 3_600_000);
  expect(needUptateBackgroundImage()).toBe(asksAgain);
  vi.setSystemTime(Date.now() + 1);
  expect(needUptateBackgroundImage()).toBe(true);
});

test('the shared download that a sign-out overtakes writes nothing', async () => {
  const download = vi.spyOn(files, 'download').mockResolvedValue(whole);
  const both = Promise.all([downloadPicture(DATE, 7), downloadPicture(DATE, 7)]);
  // Comes while both callers still wait. The mock ignores the signal and resolves anyway, so the
  // check after the download is what gives false.
  endSessionScope('signOut');
  expect(await both).toEqual([false, false]);
  expect(download).toHaveBeenCalledOnce();
  expect(needUptateBackgroundImage()).toBe(true);
});
