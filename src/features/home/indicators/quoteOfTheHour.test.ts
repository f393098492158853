/*
 * Checks with a fake clock how long the stored quote and the folded mood question last.
 */
import { expect, test, vi } from 'vitest';
import { initDatabase } from '@/core/storage/database';
import { isMoodFolded, setMoodFolded } from '../components/mood/foldedMood';
import { quoteOfTheHour } from './quoteOfTheHour';

test('a quote lasts until the hour is over, and the folded question about the mood until the day is', () => {
  initDatabase();
  // From 22:30, one hour's advance changes the hour but not the day; the second passes midnight.
  vi.useFakeTimers({ now: new Date(2026, 2, 9, 22, 30) });
  const draw = vi.spyOn(Math, 'random').mockReturnValue(0);
  const first = quoteOfTheHour();
  setMoodFolded(true);

  // A fresh draw would now pick another quote, so an equal one must come from storage.
  draw.mockReturnValue(0.99);
  expect([quoteOfTheHour(), isMoodFolded()]).toEqual([expect.objectContaining(first ?? {}), true]);
  vi.advanceTimersByTime(3_600_000);
  expect(quoteOfTheHour()?.frase).not.toBe(first?.frase);
  expect(isMoodFolded()).toBe(true);
  vi.advanceTimersByTime(3_600_000);
  expect(isMoodFolded()).toBe(false);
});
