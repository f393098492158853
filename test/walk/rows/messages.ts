import type { Rows } from '../row';

export const messages: Rows = {};
