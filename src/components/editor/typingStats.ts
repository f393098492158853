/*
 * Counts keys and the distinct rounded seconds they fall in, so pauses add no time.
 */
import type { TypingStats } from './editorData';

export function createTypingStats() {
  const seconds = new Set<number>();
  let keys = 0;
  return {
    countKey() {
      keys += 1;
      seconds.add(Math.round(Date.now() / 1000));
    },
    totals: (): TypingStats => ({ statsTypingSecs: seconds.size, statsNumKeys: keys }),
  };
}
