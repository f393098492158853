import { AppState, type AppStateStatus } from 'react-native';

export type AppStateName = 'active' | 'inactive' | 'background';

export type AppStateSource = {
  current(): AppStateName;
  subscribe(listener: (state: AppStateName) => void): () => void;
};

const named = (state: AppStateStatus): AppStateName =>
  state === 'active' || state === 'background' ? state : 'inactive';

export const appState: AppStateSource = {
  current: () => named(AppState.currentState),
  subscribe(listener) {
    const subscription = AppState.addEventListener('change', (state) => listener(named(state)));
    return () => subscription.remove();
  },
};

/** A closed window hands its focus to the one below this much later. A field that is focused before gets no keyboard. */
export const FOCUS_RETURNS_MS: number = 50;
