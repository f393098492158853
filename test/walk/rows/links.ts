import type { Rows } from '../row';

export const links: Rows = {};
