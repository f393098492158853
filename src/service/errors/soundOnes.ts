import { reportFaultOnce } from './reportFault';

/** `flatMap` over records of the server. One that cannot be read is reported and left out, so it costs only itself. */
export const soundOnes = <Item, Result>(items: readonly Item[], read: (item: Item) => Result | Result[]): Result[] =>
  items.flatMap((item) => {
    try {
      return read(item);
    } catch (error) {
      // Later, as this may be a reducer, which cannot read the store that the report needs.
      queueMicrotask(() => reportFaultOnce(error, 'record'));
      return [];
    }
  });
