import type { Rows } from '../row';

export const contacts: Rows = {};
