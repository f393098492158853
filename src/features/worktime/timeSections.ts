import type { Id } from '@/core/utils/sameId';
import { sortByKeys } from '@/core/utils/sortByKeys';
import type { ChronometerRecord, Moment } from './records';
import { instantOf } from './timeTexts';

/** A row of the list: the heading of the running ones, that of a day (by its first instant), or a chronometer. */
export type TimeEntry = 'running' | `day:${number}` | `time:${Id}`;

const startOfDay = (moment?: Moment) => new Date(instantOf(moment) || Date.now()).setHours(0, 0, 0, 0);

const latestFirst = (times: ChronometerRecord[], field: 'lastActivity' | 'lastStopAt') =>
  sortByKeys(times, (time) => -instantOf(time[field])).map(({ idCronometro }): TimeEntry => `time:${idCronometro}`);

/** The running ones, then a section for each day, in the order in which the list first names it. */
export function timeSections(times: readonly ChronometerRecord[], today: number): TimeEntry[] {
  const running = times.filter((time) => time.activo);
  // Today's leads: one that has just been stopped may still stand far down the list.
  const days = new Map<number, ChronometerRecord[]>([[today, []]]);
  for (const time of times) {
    if (time.activo) continue;
    const day = startOfDay(time.lastActivity);
    if (!days.get(day)?.push(time)) days.set(day, [time]);
  }
  return [
    ...(running.length ? (['running', ...latestFirst(running, 'lastActivity')] as const) : []),
    ...[...days].flatMap(([day, ofDay]) =>
      ofDay.length ? [`day:${day}` as const, ...latestFirst(ofDay, 'lastStopAt')] : [],
    ),
  ];
}
