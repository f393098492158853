import type { OS } from './os';
import { expose } from './twins';

/** Read once, so only a preset changes it: for tests of what iOS alone has. */
export type SystemTwin = { os: OS };

export const os: OS = expose('system', { os: 'android' }).os;
export const isIOS: boolean = os === 'ios';
