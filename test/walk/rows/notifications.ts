/*
 * Opens both notification routes as the manager, without parameters.
 */
import type { Rows } from '../row';

export const notifications = { notifications: {}, setupAlerts: {} } satisfies Rows;
