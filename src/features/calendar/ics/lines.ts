import { parseServerTime, wallClockValue } from '@/core/utils/serverTime';
import type { Wall } from '../wallClock';

/** A component's own lines of this name. */
export type Lines = (name: string) => string[];

/** The components of this name, each cut out when it is read. */
export function componentsOf(text: string, name: string): (() => string)[] {
  const end = new RegExp(`^END:${name}`, 'im');
  return text
    .split(new RegExp(`^BEGIN:${name}[ \\t]*\\r?$`, 'im'))
    .slice(1)
    .map((rest) => () => rest.split(end, 1)[0] ?? '');
}

/** Without the lines of components within it, such as the text of an event's alarm. */
export function linesOf(component: string): Lines {
  let depth = 0;
  const own = component
    .replace(/\r?\n[ \t]/g, '')
    .split(/\r?\n/)
    .filter((line) => {
      if (/^END:/i.test(line)) depth--;
      else if (/^BEGIN:/i.test(line)) depth++;
      else return depth === 0;
      return false;
    });
  return (name) => own.filter((line) => new RegExp(`^${name}[;:]`, 'i').test(line));
}

export interface Moment {
  wall: Wall;
  isDay: boolean;
  isUtc: boolean;
}

/** The dates and times of a line, whatever kind it says they are; none for a day that no calendar has. */
export function momentsOf(line = ''): Moment[] {
  const values = line.slice(line.lastIndexOf(':') + 1);
  return [...values.matchAll(/(\d{4})(\d\d)(\d\d)(?:T(\d\d)(\d\d)(?:\d\d)?(Z)?)?/gi)].flatMap(
    ([, year, month, date, hour, minute, utc]) => {
      const time = parseServerTime(`${date}/${month}/${year} ${hour ?? '00'}:${minute ?? '00'}`);
      return time ? [{ wall: wallClockValue(time), isDay: !hour, isUtc: !!utc }] : [];
    },
  );
}
