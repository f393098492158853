import type { Rows } from '../row';

export const assistant: Rows = {};
