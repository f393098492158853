/*
 * Reads and watches the connection state through expo-network. A subscription combines the change
 * events with one query for the current state.
 */
import { addNetworkStateListener, getNetworkStateAsync } from 'expo-network';

export type NetworkReport = { isConnected?: boolean; isInternetReachable?: boolean };

export type Network = {
  fetch(): Promise<NetworkReport>;
  /** Reports the current state once, soon after the call, and then every change. */
  subscribe(listener: (report: NetworkReport) => void): () => void;
};

export const network: Network = {
  fetch: getNetworkStateAsync,
  subscribe(listener) {
    let owesFirstReport = true;
    const subscription = addNetworkStateListener((report) => {
      // An event makes the pending query's answer outdated, so that answer is then dropped.
      owesFirstReport = false;
      listener(report);
    });
    getNetworkStateAsync().then(
      (report) => owesFirstReport && listener(report),
      () => {},
    );
    return () => {
      // Removing the subscription does not stop a pending query; this keeps its answer from a
      // listener that has left.
      owesFirstReport = false;
      subscription.remove();
    };
  },
};
