/*
 * Takes the app's state from the page's visibility and keeps it in a twin, whose `set` can also be
 * called directly, for instance with `inactive`, which visibility never gives.
 */
import type { AppStateName, AppStateSource } from './appState';
import { createListeners } from './listeners';
import { expose } from './twins';

export type AppStateTwin = { state: AppStateName; set(state: AppStateName): void };

const listeners = createListeners<AppStateName>();
const pageState = () => (document.visibilityState === 'hidden' ? 'background' : 'active');

const twin: AppStateTwin = expose('appState', {
  state: pageState(),
  set(state) {
    // Setting the present state again tells nobody, so listeners hear only changes.
    if (state === twin.state) return;
    twin.state = state;
    listeners.emit(state);
  },
});

document.addEventListener('visibilitychange', () => twin.set(pageState()));

export const appState: AppStateSource = { current: () => twin.state, subscribe: listeners.add };

export const FOCUS_RETURNS_MS: number = 0;
