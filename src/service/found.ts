import type { RootState } from '@/core/store/store';
import { type Id, sameId } from '@/core/utils/sameId';
import { instantOf, parseServerTime } from '@/core/utils/serverTime';
import type { Attempt, LookUp, ServerAction } from './callServer';
import { sameWords } from './sameWords';
import { outdated } from './soon';

type Person = { idPersona?: Id } | null | undefined;

/** The server's text, or an instant. */
type Time = string | number | null | undefined;

type Context = {
  before: RootState;
  isMe: (person: Person) => boolean;
  /** Whether this person made it after the first try: people write the same again, and on other devices. */
  isFresh: (person: Person, time: Time) => boolean;
};

const MINUTE_MS = 60_000;

/** By the server's own clock. A day without a time proves nothing. */
function isSince(time: Time, { since, before }: Attempt) {
  if (typeof time === 'string' && !time.includes(':')) return false;
  const wall = typeof time === 'string' ? parseServerTime(time) : undefined;
  const instant = wall ? instantOf(wall, before.user.user?.timeZone) : new Date(time ?? Number.NaN).getTime();
  const coarseness = wall && String(time).split(':').length === 2 ? MINUTE_MS : 1000;
  return instant + coarseness > since;
}

/**
 * A write's `lookUp` where no push tells: reads, then finds in what came the result that the write would have had. For
 * one whose result nobody uses, `find` just tells whether it is done.
 */
export const found =
  <Read, Result>(
    read: ServerAction<Read>,
    find: (read: Read, context: Context) => Result | false | undefined,
  ): LookUp<Result> =>
  (attempt) =>
  async (dispatch, getState) => {
    const outcome = await dispatch(read);
    if (!outcome.ok) return outcome;
    const me = getState().user.idPersona;
    const isMe = (person: Person) => sameId(person?.idPersona, me);
    const result = find(outcome.data, {
      before: attempt.before,
      isMe,
      isFresh: (person, time) => isMe(person) && isSince(time, attempt),
    });
    return { ok: true, data: result === false ? undefined : result };
  };

/** For lists that tell too little of a record: `confirm` reads the one that `lookUp` has found there. */
export const foundWhole =
  <Listed, Result>(lookUp: LookUp<Listed>, confirm: (listed: Listed) => LookUp<Result>): LookUp<Result> =>
  (attempt) =>
  async (dispatch) => {
    const listed = await dispatch(lookUp(attempt));
    if (!listed.ok) return listed;
    return listed.data === undefined ? { ok: true, data: undefined } : dispatch(confirm(listed.data)(attempt));
  };

/**
 * The records that weren't there before. Where the phone had no list by then, or an outdated one, an old record would
 * pass for a new one: the look-up fails, and the person hears that the work may be done.
 */
export function newSince<Item extends Partial<Record<Key, Id | null>>, Key extends string>(
  before: readonly Partial<Record<Key, Id | null>>[] | null | undefined,
  now: readonly Item[],
  id: Key,
) {
  if (!before || outdated.has(before)) throw new Error('Nobody knows what is new');
  return now.filter((item) => !before.some((held) => sameId(held[id], item[id])));
}

/** The server sends a number as text or as a number, and nothing as null, false, 0 or an empty text. */
const plain = (value: unknown) => (value === true ? '1' : String(value || ''));

/** Whether a record has these values, and says these words. Those that are undefined weren't sent, and don't count. */
export const holds = <Fields extends object>(
  record: Partial<Record<keyof Fields, unknown>> | null | undefined,
  values: Fields,
) =>
  !!record &&
  Object.entries(values).every(
    ([name, value]) => value === undefined || sameWords(plain(value), plain(record[name as keyof Fields])),
  );
