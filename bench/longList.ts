import { endSessionScope } from '@/core/sessionScope';
import { type Figure, median, pick, ratio } from './measure';
import { draw, timesOf, type } from './stage';

const FEW = 20;
const FRAME = 1000 / 60;
const SEARCH_REST = 250;

type LongList<Entry> = {
  name: string;
  entries: Entry[];
  open: (entries: Entry[]) => void;
  /** In the first row. */
  firstText: string;
  /** Finds some rows, but not the first. */
  search: string;
  /** For the time to the first rows, against the short list's. */
  goal?: number;
};

/** Opens and searches a list of all its entries and one of twenty, in turns. */
export async function compareWithShortList<Entry>(list: LongList<Entry>): Promise<Figure[]> {
  const { name, entries, open, firstText, search, goal } = list;

  const rounds = await timesOf(
    [entries.slice(0, FEW), entries],
    async (listed) => {
      draw(null);
      await probe.calm();
      const opening = await probe.timeUntil(
        () => open(listed),
        () => probe.shows(firstText),
      );
      await probe.calm();
      const [key, found] = await Promise.all([
        probe.timeUntil(
          () => {},
          () => true,
        ),
        probe.timeUntil(
          () => type(search),
          () => !probe.shows(firstText),
        ),
      ]);
      endSessionScope('signOut');
      return { opening, key, found: found - SEARCH_REST };
    },
    7,
  );

  const moreFrames = (what: string, step: 'opening' | 'key' | 'found', goal: number) => {
    const [few, many] = pick(rounds, (round) => round[step]);
    return { name: `${name}: frames more ${what}`, value: (median(many) - median(few)) / FRAME, unit: '', goal };
  };
  return [
    ratio(
      `${name}: first rows, ${entries.length} against ${FEW}`,
      pick(rounds, ({ opening }) => opening),
      goal,
    ),
    moreFrames('to the first rows', 'opening', 2),
    moreFrames('to show a typed text', 'key', 1),
    moreFrames("to the search's answer", 'found', 4),
  ];
}
