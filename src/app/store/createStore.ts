import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { runEffects } from '@/core/store/afterAction';
import { type AppStore, getStore, type RootState, setStore } from '@/core/store/store';
import { offerStore } from '@/platform/storeHandles';
import { leaveSession } from '@/service/leaveSession';
import { rootReducer } from './reducers';

/** Creates the store and makes it the one that `getStore` gives. */
export function createAppStore(): AppStore {
  const store = createStore(rootReducer, undefined, applyMiddleware(thunk, runEffects)) as AppStore;
  setStore(store);
  offerStore({ getState: store.getState, returnTo });
  return store;
}

/** Takes the running program back to an earlier state, and drops what was begun since. Only the walks do that. */
export function returnTo(state: RootState) {
  leaveSession('switch');
  const store = getStore();
  store.replaceReducer(() => state);
  store.replaceReducer(rootReducer);
}
