import ICAL from 'ical.js';
import { startOfDay, type Wall } from '../wallClock';
import { componentsOf, linesOf, momentsOf } from './lines';

const MINUTE_MS = 60_000;
const WEEKDAYS = ['SU', 'MO', 'TU', 'WE', 'TH', 'FR', 'SA'];

interface ClockChange {
  start: Wall;
  before: number;
  after: number;
  /** When the clocks change in a year, apart from the start. */
  inYear: (year: number) => Wall[];
}

/**
 * How far a defined zone is ahead of UTC, in milliseconds, when its clocks show a time. Real zones change their clocks
 * on one day of a year, so two years tell. One with any other rule is refused: counting its changes could take minutes.
 */
export function readZone(definition: string): (wall: Wall) => number {
  const changes = ['STANDARD', 'DAYLIGHT']
    .flatMap((kind) => componentsOf(definition, kind).map((cut) => readChange(cut())))
    .sort((a, b) => a.start - b.start);
  const [first] = changes;
  if (!first) throw new Error('A zone without a clock');
  return (wall) => {
    const year = new Date(wall).getUTCFullYear();
    let latest = { at: -Infinity, offset: first.before };
    for (const { start, after, inYear } of changes) {
      for (const at of [start, ...inYear(year - 1), ...inYear(year)]) {
        if (at >= start && at <= wall && at >= latest.at) latest = { at, offset: after };
      }
    }
    return latest.offset;
  };
}

function readChange(component: string): ClockChange {
  const lines = linesOf(component);
  const [start] = momentsOf(lines('DTSTART')[0]);
  if (!start) throw new Error('A change of clocks without a time');
  const before = readOffset(lines('TZOFFSETFROM')[0]);
  const others = lines('RDATE').flatMap((line) => momentsOf(line).map(({ wall }) => wall));
  const [rule] = lines('RRULE');
  const yearly = rule ? readRule(rule, start.wall, before) : () => [];
  return {
    start: start.wall,
    before,
    after: readOffset(lines('TZOFFSETTO')[0]),
    inYear: (year) => [...others, ...yearly(year)],
  };
}

function readOffset(line = '') {
  const [, sign, hours, minutes] = /:([+-])(\d\d)(\d\d)/.exec(line) ?? [];
  if (!sign) throw new Error('A clock without an offset');
  return (sign === '-' ? -1 : 1) * (Number(hours) * 60 + Number(minutes)) * MINUTE_MS;
}

function readRule(line: string, start: Wall, before: number): (year: number) => Wall[] {
  const { freq, interval, count, parts } = ICAL.Recur.fromString(line.slice(line.indexOf(':') + 1));
  const began = new Date(start);
  const { BYMONTH: months = [began.getUTCMonth() + 1], BYDAY: days, BYMONTHDAY, ...others } = parts;
  const [month = 0] = months;
  if (freq !== 'YEARLY' || interval !== 1 || count || months.length !== 1 || Object.keys(others).length > 0)
    throw new Error('A change of clocks that is not yearly');
  const dates = BYMONTHDAY ?? (days ? undefined : [began.getUTCDate()]);
  const [until] = momentsOf(/UNTIL=[^;]*/i.exec(line)?.[0]);
  const last = until ? until.wall + (until.isUtc ? before : 0) : Infinity;

  return (year) => {
    const length = new Date(Date.UTC(year, month, 0)).getUTCDate();
    const isMeant = (date: number) => {
      const weekday = WEEKDAYS[new Date(Date.UTC(year, month - 1, date)).getUTCDay()];
      const [nth, nthLast] = [Math.ceil(date / 7), -Math.ceil((length + 1 - date) / 7)];
      const names = [weekday, `${nth}${weekday}`, `+${nth}${weekday}`, `${nthLast}${weekday}`];
      return (
        (!dates || dates.includes(date) || dates.includes(date - length - 1)) &&
        (!days || days.some((day: string) => names.includes(day)))
      );
    };
    const date = Array.from({ length }, (_, index) => index + 1).find(isMeant);
    const at = date && Date.UTC(year, month - 1, date) + start - startOfDay(start);
    return at && at <= last ? [at] : [];
  };
}
