import ICAL from 'ical.js';
import type { Wall } from '../wallClock';

/** Nobody plans further ahead, and counting the clock changes until the year 9999 takes a second. */
const LAST = Date.UTC(2100, 0);

/**
 * Real zones change their clocks on one day of a year. Counting the changes of any other rule, or looking for a day
 * that never comes, could take minutes.
 */
function isYearly({ freq, interval, count, parts }: ICAL.Recur) {
  const { BYMONTH = [], BYDAY = [], BYMONTHDAY = [], ...others } = parts;
  // The second Sunday may be told as the Sunday among seven dates.
  const days = BYMONTHDAY.length === 7 ? BYDAY : [...BYDAY, ...BYMONTHDAY];
  const isOneDay = BYMONTH.length <= 1 && days.length <= BYMONTH.length && Object.keys(others).length === 0;
  return freq === 'YEARLY' && interval === 1 && !count && isOneDay;
}

/** How far a defined zone is ahead of UTC, in milliseconds, when its clocks show a time. */
export function readZone(definition: string): (wall: Wall) => number {
  const component = ICAL.Component.fromString(`BEGIN:VTIMEZONE${definition}END:VTIMEZONE`);
  const rules = component.getAllSubcomponents().flatMap((clock) => clock.getAllProperties('rrule'));
  if (!rules.every((rule) => isYearly(rule.getFirstValue() as ICAL.Recur))) throw new Error('Clocks that change oddly');
  const zone = new ICAL.Timezone({ component, tzid: '' });
  return (wall) => zone.utcOffset(ICAL.Time.fromJSDate(new Date(Math.min(wall, LAST)), true)) * 1000;
}
