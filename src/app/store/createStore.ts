import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { runEffects } from './afterAction';
import { rootReducer } from './reducers';
import { type AppStore, setStore } from './store';

/** Creates the store and makes it the one that `getStore` gives. */
export function createAppStore(): AppStore {
  const store = createStore(rootReducer, undefined, applyMiddleware(thunk, runEffects)) as AppStore;
  setStore(store);
  return store;
}
