import type { Rows } from '../row';

export const nets: Rows = {};
