/*
 * Passes screen views and events on to the platform's analytics, with an empty object for an event
 * without data.
 */
import { analytics } from '@/platform/analytics';

export const sendLogScreenView = (routeName: string) => analytics.screenView(routeName);

export const sendLogEvent = ({ logEvent, data = {} }: { logEvent: string; data?: Record<string, string | number> }) =>
  analytics.event(logEvent, data);
