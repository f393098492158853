import { isRecord } from './params';

const isListOfRecords = (value: unknown): value is object[] =>
  Array.isArray(value) && value.length > 0 && value.every(isRecord);

const NEEDED = /^_?id|Id$|^tipo|_id$/;

const eachField = (record: Record<string, unknown>, change: (value: unknown, name: string) => unknown) =>
  Object.fromEntries(Object.entries(record).map(([name, value]) => [name, change(value, name)]));

/** What a careless server could answer in place of the same data. */
const changes = {
  /** Null stands among the records of each list. */
  gaps: (value: unknown): unknown => {
    if (Array.isArray(value)) {
      const items = value.map(changes.gaps);
      return isListOfRecords(value) ? [null, ...items, null] : items;
    }
    return isRecord(value) ? eachField(value, changes.gaps) : value;
  },
  /** Every other record of a list has nothing but its ids. */
  blanks: (value: unknown): unknown => {
    if (isListOfRecords(value))
      return value.map((record, place) =>
        place % 2 ? changes.blanks(record) : eachField({ ...record }, (own, name) => (NEEDED.test(name) ? own : null)),
      );
    return isRecord(value) ? eachField(value, changes.blanks) : value;
  },
  /** Every other record of a list has a text in place of each of its own lists and records. */
  texts: (value: unknown): unknown => {
    if (isListOfRecords(value))
      return value.map((record, place) =>
        place % 2
          ? changes.texts(record)
          : eachField({ ...record }, (own) => (typeof own === 'object' && own ? 'odd' : own)),
      );
    return isRecord(value) ? eachField(value, changes.texts) : value;
  },
};

export type Oddity = keyof typeof changes;

export const oddities = Object.keys(changes) as Oddity[];

export const oddAnswer = (oddity: Oddity) => changes[oddity];
