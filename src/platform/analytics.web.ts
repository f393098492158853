/*
 * Keeps what would be logged in the exposed `analytics` twin, in call order. Screen views go to
 * `screens` and do not appear among `events`.
 */
import type { Analytics, AnalyticsParams } from './analytics';
import { expose } from './twins';

export type AnalyticsTwin = { screens: string[]; events: { name: string; params?: AnalyticsParams }[] };

const twin = expose('analytics', { screens: [], events: [] });

export const analytics: Analytics = {
  screenView: (name) => void twin.screens.push(name),
  event: (name, params) => void twin.events.push({ name, params }),
};
