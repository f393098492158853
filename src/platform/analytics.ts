/*
 * Logs events to Firebase Analytics, each call going through `withFirebase`. A screen view is an
 * ordinary `screen_view` event that carries the name as both screen and class.
 */
import { getAnalytics, logEvent } from '@react-native-firebase/analytics';
import { withFirebase } from './firebase';

export type AnalyticsParams = Record<string, unknown>;

export type Analytics = {
  screenView(name: string): void;
  event(name: string, params?: AnalyticsParams): void;
};

export const analytics: Analytics = {
  screenView: (name) => analytics.event('screen_view', { screen_name: name, screen_class: name }),
  event: (name, params) => void withFirebase(() => logEvent(getAnalytics(), name, params)),
};
