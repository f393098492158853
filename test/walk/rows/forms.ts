import type { Rows } from '../row';

export const forms: Rows = {};
