import ICAL from 'ical.js';
import { DAY_MS } from '@/core/utils/durations';
import { instantOf, wallClockAt, wallClockValue } from '@/core/utils/serverTime';
import type { Wall } from '../wallClock';
import { componentsOf, type Lines, linesOf, type Moment, momentsOf } from './lines';
import { readZone } from './timeZone';

/** Has only what could be read of the event. */
export type ReadEntry = () => { title?: string; description?: string; location?: string; start?: Wall; end?: Wall };

/** The events of a calendar file, each read when it is first wanted; nothing for any other file. */
export function icsPreview(text: string, timeZone?: string): ReadEntry[] | undefined {
  if (!/^\s*BEGIN:VCALENDAR/i.test(text)) return undefined;
  const zones = new Map(
    componentsOf(text, 'VTIMEZONE').flatMap((cut) => {
      const definition = cut();
      const name = textOf(linesOf(definition)('TZID')[0]);
      const offset = unlessBroken(() => readZone(definition));
      return name && offset ? [[name, offset] as const] : [];
    }),
  );

  function shown(moment: Moment | undefined, zoneName: string | undefined) {
    if (!moment) return undefined;
    const { wall, isDay, isUtc } = moment;
    const name = isUtc ? 'UTC' : zoneName;
    if (isDay || !name) return wall;
    // Files often name a zone without defining it.
    const offset = isUtc ? undefined : zones.get(name);
    const instant = offset ? wall - offset(wall) : instantOf(wallClockAt(wall, 'UTC'), name);
    return wallClockValue(wallClockAt(instant, timeZone));
  }

  return componentsOf(text, 'VEVENT').map((cut) => () => {
    const lines = linesOf(cut());
    const [title, description, location] = ['SUMMARY', 'DESCRIPTION', 'LOCATION'].map((name) => textOf(lines(name)[0]));
    const [startLine] = lines('DTSTART');
    const [endLine] = lines('DTEND');
    const [start] = momentsOf(startLine);
    const end = endLine ? momentsOf(endLine)[0] : start && { ...start, wall: start.wall + lengthOf(lines, start) };
    return {
      title,
      description,
      location,
      start: shown(start, zoneOf(startLine)),
      end: shown(end, zoneOf(endLine ?? startLine)),
    };
  });
}

function unlessBroken<Value>(read: () => Value) {
  try {
    return read();
  } catch {
    return undefined;
  }
}

/** Three lines are shown of it, so an endless text is cut. */
const textOf = (line?: string) =>
  line && unlessBroken(() => String(ICAL.Property.fromString(line.slice(0, 2000)).getFirstValue()));

const zoneOf = (line = '') => /^[^:]*;TZID=(?:"([^"]*)"|([^:;]*))/i.exec(line)?.slice(1).find(Boolean);

function lengthOf(lines: Lines, { isDay }: Moment) {
  const [line = ''] = lines('DURATION');
  const length = unlessBroken(() => ICAL.Duration.fromString(line.slice(line.indexOf(':') + 1)).toSeconds() * 1000);
  // No date can tell the end of a longer one.
  if (length !== undefined && length < 1000 * 365 * DAY_MS) return length;
  return isDay ? DAY_MS : 0;
}
