/*
 * Keeps a registry of effects by action type, and the middleware that runs them in order of
 * registration once the reducers have finished.
 */
import type { Middleware } from 'redux';
import type { Action, ActionType, Dispatch, RootState } from './store';

type Effect<Data> = (data: Data, context: { before: RootState; after: RootState; dispatch: Dispatch }) => void;

const effects = new Map<string, Effect<never>[]>();

/** Reducers only compute. What must happen whenever an action has been reduced is registered here. */
export function afterAction<Data>(type: ActionType, effect: Effect<Data>): () => void {
  // A new array each time, so registering or removing during a dispatch leaves the list being
  // walked intact.
  effects.set(type, [...(effects.get(type) ?? []), effect]);
  return () => effects.set(type, effects.get(type)?.filter((other) => other !== effect) ?? []);
}

export const runEffects: Middleware<object, RootState> = (store) => (next) => (action) => {
  const { type, data } = action as Action;
  const before = store.getState();
  const result = next(action);
  for (const effect of effects.get(type) ?? []) {
    // State is read anew for each effect, so `after` includes what an earlier effect has
    // dispatched.
    effect(data as never, { before, after: store.getState(), dispatch: store.dispatch as Dispatch });
  }
  return result;
};
