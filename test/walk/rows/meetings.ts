import type { Rows } from '../row';

export const meetings: Rows = {};
