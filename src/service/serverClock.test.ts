import { afterEach, expect, test, vi } from 'vitest';
import { noteServerTime, serverNow } from './serverClock';

afterEach(() => vi.useRealTimers());

const header = (time: number) => new Date(time).toUTCString();

test('the server’s time is known whatever the phone’s clock says, and never goes back', () => {
  const real = Date.UTC(2026, 11, 27, 10);
  vi.useFakeTimers({ now: real + 7_200_000 });
  noteServerTime(header(real));
  expect(serverNow()).toBe(real);
  vi.advanceTimersByTime(900);
  noteServerTime(header(real + 900));
  expect(serverNow()).toBe(real + 900);

  vi.setSystemTime(real - 60_000);
  noteServerTime(header(real + 1000));
  expect(serverNow()).toBe(real + 1000);
  vi.setSystemTime(real + 3_600_000);
  noteServerTime(header(real + 2000));
  expect(serverNow()).toBe(real + 2000);
  noteServerTime(null);
  expect(serverNow()).toBe(real + 2000);
});
