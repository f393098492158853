import { demoChats } from '../../sandbox/features/chats/demoChats';
import { type Measure, ratio, upTo } from '../measure';
import { atHome, calm, has, push } from '../phones';

const [FIRST, ALL] = [5, 50];
/** A timer that a screen leaves behind holds it for a moment. */
const TIMERS_MS = 3000;

const SCREENS = [
  ['a chat', push('conversation', { idChat: String(demoChats.lake) }), '[role=group][aria-label*=":"]'],
  ['a timeline', push('timeline'), '[data-testid^=activity-]'],
  ['the task panel', push('tasksPanel'), '[data-testid=task-card]'],
] as const;

export const measure: Measure = async (bench) => {
  // A browser goes on compiling what runs often, into the same heap: some 2 MB here. The phone's engine does not.
  const interpreting = await bench.withoutCompiler();

  // Nothing is timed, so the screens need not take turns.
  return Promise.all(
    SCREENS.map(async ([name, script, row]) => {
      const page = await atHome(interpreting, bench.sandbox, 'regular');
      const tools = await page.context().newCDPSession(page);

      async function megabytesAfter(times: number) {
        for (const _ of upTo(times)) {
          await page.evaluate(`probe.timeUntil(() => ${script}, () => ${has(row)})`);
          await calm(page);
          await page.evaluate(`probe.timeUntil(() => quelva.navigation.goBack(), () => !${has(row)})`);
        }
        await page.waitForTimeout(TIMERS_MS);
        await tools.send('HeapProfiler.collectGarbage');
        return (await tools.send('Runtime.getHeapUsage')).usedSize / 1e6;
      }
      const [early, late] = [await megabytesAfter(FIRST), await megabytesAfter(ALL - FIRST)];
      return ratio(`Heap: ${name} opened ${ALL} times against ${FIRST}`, [[early], [late]], 1.1, 'MB');
    }),
  );
};
