import dayjs, { type Dayjs } from 'dayjs';

export type DateMode = 'date' | 'time' | 'datetime';

/** The first and last value that may be picked, both included. */
export type Limits = { first?: Dayjs; last?: Dayjs };

type Given = { mode: DateMode; value?: Date; minimum?: Date; maximum?: Date };

const valid = (date?: Date) => (date && !Number.isNaN(date.getTime()) ? dayjs(date) : undefined);

/** A day is its local midday, which no change of clocks moves into another day. */
const midday = (moment: Dayjs) => moment.startOf('day').hour(12);

export function within(moment: Dayjs, { first, last }: Limits) {
  if (first?.isAfter(moment)) return first;
  return last?.isBefore(moment) ? last : moment;
}

/** Whether any moment of the day, hour, … around `moment` may be picked. */
export function isOffered(moment: Dayjs, unit: 'year' | 'month' | 'day' | 'hour' | 'minute', { first, last }: Limits) {
  return !first?.isAfter(moment, unit) && !last?.isBefore(moment, unit);
}

/** Brings value and limits to the grain of the mode: whole days, or whole minutes. */
export function startPicking({ mode, value, minimum, maximum }: Given): { start: Dayjs; limits: Limits } {
  const moment = valid(value) ?? dayjs();
  const grain = (other: Dayjs) => {
    if (mode === 'date') return midday(other);
    return (mode === 'time' ? moment.hour(other.hour()).minute(other.minute()) : other).startOf('minute');
  };
  const least = valid(minimum);
  const most = valid(maximum);
  const hasSeconds = mode === 'datetime' && least?.isAfter(least.startOf('minute'));
  const limits = { first: least && grain(least).add(hasSeconds ? 1 : 0, 'minute'), last: most && grain(most) };
  return { start: within(grain(moment), limits), limits };
}

/** The time of `moment` on another day. */
export const onDay = (moment: Dayjs, day: Dayjs) => day.startOf('day').hour(moment.hour()).minute(moment.minute());

/** Six weeks from the language's first weekday: every month fits, so the dialog never changes its height. */
export function weeksOf(month: Dayjs): Dayjs[][] {
  const start = midday(month.startOf('month').startOf('week'));
  return Array.from({ length: 6 }, (_, week) =>
    Array.from({ length: 7 }, (_, day) => start.add(week * 7 + day, 'day')),
  );
}
