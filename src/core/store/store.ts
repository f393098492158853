import type { Store } from 'redux';
import type { Action } from './defineSlice';

export type { Action };

// biome-ignore lint/suspicious/noEmptyInterface: the root reducer adds the slices to it
export interface Slices {}

export type RootState = { [Name in keyof Slices]: Slices[Name] };

export type Thunk<Result = void> = (dispatch: Dispatch, getState: () => RootState) => Result;

export type Dispatch = {
  <Result>(thunk: Thunk<Result>): Result;
  (action: Action | Thunk<unknown>): unknown;
};

export type AppStore = { dispatch: Dispatch } & Store<RootState, Action>;

// Only the slot lives here: whoever reads the store imports no reducer, and so no feature.
let store: AppStore | undefined;

export function setStore(created: AppStore) {
  store = created;
}

export function getStore(): AppStore {
  if (!store) throw new Error('The store is read before the program has created it');
  return store;
}
