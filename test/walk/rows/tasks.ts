import type { Rows } from '../row';

export const tasks: Rows = {};
