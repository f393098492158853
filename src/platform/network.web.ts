/*
 * Serves the network state from a twin, whose report the browser's online and offline events
 * replace. `set` stores a report and tells the subscribers, so one set by hand holds until the
 * next such event.
 */
import { createListeners } from './listeners';
import type { Network, NetworkReport } from './network';
import { expose } from './twins';

export type NetworkTwin = { report: NetworkReport; set(report: NetworkReport): void };

const listeners = createListeners<NetworkReport>();
const browserReport = () => ({ isConnected: navigator.onLine, isInternetReachable: navigator.onLine });

const twin: NetworkTwin = expose('network', {
  report: browserReport(),
  set(report) {
    twin.report = report;
    listeners.emit(report);
  },
});

for (const event of ['online', 'offline']) window.addEventListener(event, () => twin.set(browserReport()));

export const network: Network = {
  fetch: async () => twin.report,
  subscribe(listener) {
    let subscribed = true;
    const remove = listeners.add(listener);
    // Runs after `subscribe` has returned, with the report of that moment; the flag covers a
    // listener removed before then.
    queueMicrotask(() => subscribed && listener(twin.report));
    return () => {
      subscribed = false;
      remove();
    };
  },
};
