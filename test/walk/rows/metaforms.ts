import type { Rows } from '../row';

export const metaforms: Rows = {};
