import type { Rows } from '../row';

export const calendar: Rows = {};
