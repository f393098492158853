import type { Rows } from '../row';

export const notifications: Rows = { notifications: {}, setupAlerts: {} };
