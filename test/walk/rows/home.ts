import type { Rows } from '../row';

export const home: Rows = { home: {} };
