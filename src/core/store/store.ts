import type { Store } from 'redux';

// biome-ignore lint/suspicious/noEmptyInterface: the root reducer adds the slices to it
export interface Slices {}

export type RootState = { [Name in keyof Slices]: ReturnType<Slices[Name]['reducer']> };

/** Whatever a slice answers. Types that only effects follow are cases too, so that a misspelt one doesn't compile. */
export type ActionType = { [Name in keyof Slices]: keyof Slices[Name]['actions'] }[keyof Slices] | 'RESET';

export type Action = { type: ActionType; data?: unknown };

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
