import type { WidgetStorage } from './widgetStorage';

/** A browser has no home-screen widget, so the session's token is not copied for one. */
export const widgetStorage: WidgetStorage = { set() {}, clear() {} };
