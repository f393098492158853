import type { Rows } from '../row';

export const workareas: Rows = {};
