import { applyMiddleware, legacy_createStore as createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { runEffects } from '@/core/store/afterAction';
import { type AppStore, setStore } from '@/core/store/store';
import { rootReducer } from './reducers';

/** Creates the store and makes it the one that `getStore` gives. */
export function createAppStore(): AppStore {
  const store = createStore(rootReducer, undefined, applyMiddleware(thunk, runEffects)) as AppStore;
  setStore(store);
  return store;
}
