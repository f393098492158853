/*
 * Builds small calendar files as text, reads them with `icsPreview` and compares the times as seen
 * from Madrid. `clock` and `zone` assemble the time zone definitions, and `preview` wraps one
 * event with them, by default with `ZONES`. The first table is about correct values, including
 * broken input; the second is about time, with zone rules that would be costly to follow to the
 * end.
 */
import { expect, test } from 'vitest';
import { serverText } from '../wallClock';
import { icsPreview } from './icsPreview';

const clock = (kind: string, from: string, to: string, rule: string, start = '19700101T020000') =>
  `BEGIN:${kind}\nDTSTART:${start}\nTZOFFSETFROM:${from}\nTZOFFSETTO:${to}\n${rule}\nEND:${kind}`;

const zone = (name: string, ...clocks: string[]) =>
  `BEGIN:VTIMEZONE\nTZID:${name}\n${clocks.join('\n')}\nEND:VTIMEZONE`;

/**
 * One zone with a single fixed offset, one with yearly rules that start in 1601, and one whose
 * rules change: an UNTIL ends the first, an RDATE adds a single date, and days 8 to 14 combined
 * with SU mean the second Sunday.
 */
const ZONES = [
  zone('Propia', clock('STANDARD', '+0500', '+0500', 'X-NOTHING:')),
  zone(
    'Romance Standard Time',
    clock('STANDARD', '+0200', '+0100', 'RRULE:FREQ=YEARLY;INTERVAL=1;BYDAY=-1SU;BYMONTH=10', '16010101T030000'),
    clock('DAYLIGHT', '+0100', '+0200', 'RRULE:FREQ=YEARLY;INTERVAL=1;BYDAY=-1SU;BYMONTH=3', '16010101T020000'),
  ),
  zone(
    'East',
    clock('DAYLIGHT', '-0500', '-0400', 'RRULE:FREQ=YEARLY;BYMONTH=4;BYDAY=1SU;UNTIL=20060402T070000Z'),
    clock(
      'DAYLIGHT',
      '-0500',
      '-0400',
      'RRULE:FREQ=YEARLY;BYMONTH=3;BYMONTHDAY=8,9,10,11,12,13,14;BYDAY=SU',
      '20070311T020000',
    ),
    clock(
      'STANDARD',
      '-0400',
      '-0500',
      'RDATE:20061029T020000\nRRULE:FREQ=YEARLY;BYMONTH=11;BYDAY=1SU',
      '20051030T020000',
    ),
  ),
].join('\n');

function preview(event: string, zones = ZONES) {
  // The leading byte order mark has to be tolerated; `\s` in the reader's first check matches it.
  const file = `\uFEFFBEGIN:VCALENDAR\n${zones}\nBEGIN:VEVENT\n${event}\nEND:VEVENT\nEND:VCALENDAR`;
  // Entries are functions, so the event is read only by the last call.
  const read = icsPreview(file.replaceAll('\n', '\r\n'), 'Europe/Madrid')?.[0]?.();
  return { ...read, times: [read?.start, read?.end].map((wall) => wall && serverText(wall, 'DD/MM/YYYY HH:mm')) };
}

// New York isn't defined in the file, so its name is looked up instead: on 15 March it is already
// at -4, so 10:00 is 14:00 UTC and 15:00 in Madrid. A start on 30 February is dropped without
// losing the end. With neither end nor duration, a timed event ends as it starts and a whole day
// lasts one day.
test.each([
  ['DTSTART:20260705T100000Z\nDTEND:20260705T110000Z', '05/07/2026 12:00', '05/07/2026 13:00'],
  ['DTSTART;TZID=America/New_York:20260315T100000\nDURATION:PT90M', '15/03/2026 15:00', '15/03/2026 16:30'],
  ['DTSTART;TZID=Propia:20260105T100000', '05/01/2026 06:00', '05/01/2026 06:00'],
  ['DTSTART;VALUE=DATE:20260329', '29/03/2026 00:00', '30/03/2026 00:00'],
  ['DTSTART;VALUE=DATE:20260705T100000\nDTEND:20260705T1130', '05/07/2026 10:00', '05/07/2026 11:30'],
  ['DTSTART:20260230T100000\nDTEND:20260301T100000', undefined, '01/03/2026 10:00'],
  ['DTSTART:mañana\nDTEND', undefined, undefined],
  // The last Sundays of March and October, from one minute to the next.
  ['DTSTART;TZID="Romance Standard Time":20260329T015900\nDURATION:PT61M', '29/03/2026 01:59', '29/03/2026 03:00'],
  ['DTSTART;TZID=Romance Standard Time:20261025T030000\nDURATION:PT1H', '25/10/2026 03:00', '25/10/2026 04:00'],
  // Summer time began on the first Sunday of April until 2006, and on the second of March from then on.
  ['DTSTART;TZID=East:20060401T120000\nDTEND;TZID=East:20060403T120000', '01/04/2006 19:00', '03/04/2006 18:00'],
  ['DTSTART;TZID=East:20260307T120000\nDTEND;TZID=East:20260308T120000', '07/03/2026 18:00', '08/03/2026 17:00'],
  ['DTSTART;TZID=East:20061028T120000\nDTEND;TZID=East:20061029T120000', '28/10/2006 18:00', '29/10/2006 18:00'],
])('a calendar file with %j, seen from Madrid', (lines, ...shown) => {
  // The title has an escaped comma and a folded line, whose first space belongs to the fold. The
  // last line has no colon and must not disturb the others.
  const texts = 'SUMMARY:Obra\\, fase\n  dos\nLOCATION;LANGUAGE=es:Nave 2\nUna línea rota';
  // Placed ahead of the event's own lines, so that a reader that took the alarm's title or its
  // five minutes for the event's would fail.
  const alarm = 'BEGIN:VALARM\nSUMMARY:Aviso\nDURATION:PT5M\nEND:VALARM';
  expect(preview(`${alarm}\n${texts}\n${lines}`)).toMatchObject({
    title: 'Obra, fase dos',
    location: 'Nave 2',
    times: shown,
  });
});

test.each([
  ['every second', 'RRULE:FREQ=SECONDLY'],
  ['every second of a year', 'RRULE:FREQ=YEARLY;BYHOUR=0,1,2,3;BYMINUTE=0,1,2,3;BYSECOND=0,1,2,3'],
  ['every day of a year', 'RRULE:FREQ=YEARLY;BYMONTH=1,2,3,4,5,6,7,8,9,10,11,12;BYDAY=MO,TU,WE,TH,FR,SA,SU'],
  ['on a day that never comes', 'RRULE:FREQ=YEARLY;BYMONTH=4;BYMONTHDAY=1;BYDAY=5SU'],
  ['never', 'RRULE:FREQ=YEARLY;INTERVAL=0'],
])('a zone whose clocks change %s holds nobody up', (_, rule) => {
  const began = performance.now();
  // All 200 definitions are read before any event, though the event uses only `Z0`.
  const zones = Array.from({ length: 200 }, (__, n) => zone(`Z${n}`, clock('STANDARD', '+0100', '+0200', rule))).join(
    '\n',
  );
  // The year 9999 puts some eight thousand years of changes between the zone's start and the
  // event, and the duration is beyond what a date can hold.
  const { title, times } = preview('SUMMARY:Obra\nDTSTART;TZID=Z0:99991231T100000\nDURATION:P99999999999W', zones);
  // The hour is left open because it depends on which offset applies; the day and the title must
  // still come through.
  expect([title, times[0]]).toEqual(['Obra', expect.stringMatching(/^31\/12\/9999 \d\d:00$/)]);
  expect(performance.now() - began).toBeLessThan(1000);
});
