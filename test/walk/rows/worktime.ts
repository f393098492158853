import type { Rows } from '../row';

export const worktime: Rows = {};
