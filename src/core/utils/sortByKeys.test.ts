import { expect, test } from 'vitest';
import { sortByKeys } from './sortByKeys';

test('names stand as in a dictionary, and the nameless last', () => {
  const names = ['Tomás', undefined, 'nuria', 'Ñáñez', 'Oca', 'álvaro', 'Nz', 'Ana'];
  expect(sortByKeys(names, (name) => name)).toEqual([
    'álvaro',
    'Ana',
    'nuria',
    'Nz',
    'Ñáñez',
    'Oca',
    'Tomás',
    undefined,
  ]);
});
