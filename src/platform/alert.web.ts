/*
 * Returns `undefined` for each request, the sign that no system alert can be shown.
 */
import type { SystemAlert } from './alert';

export const systemAlert: SystemAlert = () => undefined;
