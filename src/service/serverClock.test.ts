import { afterEach, expect, test, vi } from 'vitest';
import { noteServerTime, serverNow } from './serverClock';

afterEach(() => vi.useRealTimers());

/** An answer that came at once, or so long after the server wrote it. */
function answer(time: number, onItsWay = 0) {
  const sentAt = Date.now();
  vi.setSystemTime(sentAt + onItsWay);
  noteServerTime(new Date(time).toUTCString(), sentAt);
}

test('the server’s time is known whatever the phone’s clock says, and never goes back', () => {
  const real = Date.UTC(2026, 11, 27, 10);
  vi.useFakeTimers({ now: real + 7_200_000 });
  answer(real);
  expect(serverNow()).toBe(real);
  vi.advanceTimersByTime(900);
  answer(real + 900);
  expect(serverNow()).toBe(real + 900);
  answer(real + 900, 120_000);
  expect(serverNow()).toBe(real + 120_900);

  vi.setSystemTime(real - 60_000);
  answer(real + 121_000);
  expect(serverNow()).toBe(real + 121_000);
  vi.setSystemTime(real + 3_600_000);
  answer(real + 122_000);
  expect(serverNow()).toBe(real + 122_000);
  noteServerTime(null, Date.now());
  expect(serverNow()).toBe(real + 122_000);
});
