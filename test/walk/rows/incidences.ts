import type { Rows } from '../row';

export const incidences: Rows = {};
