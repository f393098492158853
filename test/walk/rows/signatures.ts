import type { Rows } from '../row';

export const signatures: Rows = {};
