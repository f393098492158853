import ICAL from 'ical.js';
import { instantOf, wallClockAt, wallClockValue } from '@/core/utils/serverTime';
import type { Wall } from './wallClock';

/** Gives nothing of an event that is malformed. */
export type ReadEntry = () => { title?: string; description?: string; location?: string; start?: Wall; end?: Wall };

/** Cut at their first and last lines, since parsing a large file whole would take seconds. */
function blocksOf(text: string, name: string) {
  const end = new RegExp(`^END:${name}`, 'im');
  return text
    .split(new RegExp(`^BEGIN:${name}[ \\t]*\\r?$`, 'im'))
    .slice(1)
    .map((rest) => () => new ICAL.Component(ICAL.parse(`BEGIN:${name}${rest.split(end, 1)[0]}END:${name}`)));
}

/** The events of a calendar file, each read when it is first wanted; nothing for any other file. */
export function icsPreview(text: string, timeZone?: string): ReadEntry[] | undefined {
  if (!/^\s*BEGIN:VCALENDAR/i.test(text)) return undefined;
  const zones = new Map(
    blocksOf(text, 'VTIMEZONE').flatMap((parse) => {
      try {
        const zone = new ICAL.Timezone(parse());
        return [[zone.tzid, zone] as const];
      } catch {
        return [];
      }
    }),
  );

  function shown(time: ICAL.Time | null, zoneName: unknown): Wall | undefined {
    if (!time) return undefined;
    const written = { year: time.year, month: time.month, date: time.day, hour: time.hour, minute: time.minute };
    const name = time.zone === ICAL.Timezone.utcTimezone ? 'UTC' : zoneName;
    if (time.isDate || typeof name !== 'string') return wallClockValue(written);
    // Files often name a zone without defining it.
    const defined = zones.get(name);
    const instant = defined ? wallClockValue(written) - defined.utcOffset(time) * 1000 : instantOf(written, name);
    return wallClockValue(wallClockAt(instant, timeZone));
  }

  function entryOf(component: ICAL.Component) {
    const { summary, description, location, startDate, endDate } = new ICAL.Event(component);
    const zoneOf = (name: string) => component.getFirstProperty(name)?.getParameter('tzid');
    return {
      title: summary ?? '',
      description: description ?? '',
      location: location ?? '',
      start: shown(startDate, zoneOf('dtstart')),
      end: shown(endDate, zoneOf(component.hasProperty('dtend') ? 'dtend' : 'dtstart')),
    };
  }

  return blocksOf(text, 'VEVENT').map((parse) => () => {
    try {
      return entryOf(parse());
    } catch {
      return {};
    }
  });
}
