import type { Rows } from '../row';

export const notebooks: Rows = {};
