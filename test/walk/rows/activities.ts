import type { Rows } from '../row';

export const activities: Rows = {};
