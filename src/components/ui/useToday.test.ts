/*
 * Records the day at each drawing of useToday while fake timers move the clock, so a drawing too
 * many shows up as well as a missing one.
 */
import { act, renderHook } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { useToday } from './useToday';

const MINUTE_MS = 60_000;

// At 23:15:20 the zone half an hour east reaches midnight after 14 minutes 40 seconds, the device
// after 44:40.
beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 2, 5, 23, 15, 20) });
});

/** The days of the month that were drawn. */
function drawnDays(read?: () => number) {
  const days: number[] = [];
  // The push runs during rendering, so the list grows by one entry for each drawing.
  const { unmount } = renderHook(() => days.push(new Date(useToday(read)).getDate()));
  return { days, unmount };
}

test('a text is drawn anew when the day changes, also in another time zone, and never else', () => {
  const here = drawnDays();
  const halfAnHourEast = drawnDays(() => new Date(Date.now() + 30 * MINUTE_MS).setHours(0, 0, 0, 0));
  const after = (ms: number) => {
    act(() => vi.advanceTimersByTime(ms));
    return [here.days, halfAnHourEast.days];
  };
  expect(after(14 * MINUTE_MS)).toEqual([[5], [5]]);
  expect(after(MINUTE_MS)).toEqual([[5], [5, 6]]);
  expect(after(30 * MINUTE_MS)).toEqual([
    [5, 6],
    [5, 6],
  ]);
  expect(after(20 * 60 * MINUTE_MS)).toEqual([
    [5, 6],
    [5, 6],
  ]);

  here.unmount();
  halfAnHourEast.unmount();
  expect(vi.getTimerCount()).toBe(0);
});

test('it is drawn anew as soon as the app returns from a sleep in which no timer ran', () => {
  const { days } = drawnDays();
  act(() => window.quelva.appState.set('background'));
  // Moves the clock without firing a timer, so only the return to active can bring the new day.
  vi.setSystemTime(new Date(2026, 2, 7, 9));
  act(() => window.quelva.appState.set('active'));
  expect(days).toEqual([5, 7]);
});
