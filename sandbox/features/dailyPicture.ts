import { execFile } from 'node:child_process';
import { dirname, join } from 'node:path';
import { promisify } from 'node:util';
import { DAY } from '../core/clock';
import { type Feature, openMethod } from '../core/feature';
import { text, wrongParam } from '../core/params';
import { Reply } from '../core/reply';

const KEPT_DAYS = 3;

const PAINTER = join(import.meta.dirname, '../drawing/landscape/print.ts');

/** They depend on nothing but the day, so they outlive a reset. */
const drawn = new Map<number, Promise<Buffer>>();

/** Drawing takes a second, in which this process must go on answering. */
async function draw(day: number) {
  const options = { encoding: 'buffer', cwd: dirname(PAINTER) } as const;
  try {
    return (await promisify(execFile)(process.execPath, ['--import', 'tsx', PAINTER, String(day)], options)).stdout;
  } catch (failure) {
    drawn.delete(day);
    throw failure;
  }
}

function pictureOf(day: number) {
  if (!drawn.has(day) && drawn.size >= KEPT_DAYS) drawn.clear();
  const picture = drawn.get(day) ?? draw(day);
  drawn.set(day, picture);
  return picture;
}

export const dailyPicture: Feature = {
  methods: {
    todayLowPhoto: openMethod({ date: text }, async (_, { date }) => {
      const time = Date.parse(date.replace(/^(\d\d)-(\d\d)-(\d{4})$|.*/, '$3-$2-$1'));
      if (!(time >= 0)) wrongParam('date');
      return new Reply('image/jpeg', await pictureOf(Math.floor(time / DAY)), { 'cache-control': 'max-age=3600' });
    }),
  },
};
