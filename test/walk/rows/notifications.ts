import type { Rows } from '../row';

export const notifications: Rows = {};
