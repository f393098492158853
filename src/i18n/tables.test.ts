/*
 * Holds the English and Portuguese tables to the Spanish one: the same keys, and in each text the
 * same placeholders and markup.
 */
import { describe, expect, it } from 'vitest';
import en from './tables/en.json';
import es from './tables/es.json';
import pt from './tables/pt.json';

type Table = Record<string, string>;

const eachText = <T>(table: Table, read: (text: string) => T) =>
  Object.fromEntries(Object.entries(table).map(([key, text]) => [key, read(text)]));

/** What the code that shows a text relies on, whatever the language. */
const shapes = {
  // Repeats are dropped, so a translation may name a placeholder more often than the Spanish text.
  placeholders: (text: string) => [...new Set(text.match(/{{.*?}}/g))].sort(),
  // Repeats count here, but order does not.
  markup: (text: string) => [...(text.match(/<\/?\w+>/g) ?? [])].sort(),
};

describe.each<[string, Table]>([
  ['English', en],
  ['Portuguese', pt],
])('the %s table', (_, table) => {
  it('has the keys of the Spanish one', () => {
    expect(Object.keys(table).sort()).toEqual(Object.keys(es).sort());
  });

  it.each(Object.entries(shapes))('keeps the %s of every text', (_, shape) => {
    expect(eachText(table, shape)).toEqual(eachText(es, shape));
  });

  it('holds no empty text and no question or exclamation left in Spanish', () => {
    // Comparing with an empty list makes a failure show the offending keys and texts.
    expect(Object.entries(table).filter(([, text]) => !text.trim() || /[¿¡]/.test(text))).toEqual([]);
  });
});
