/*
 * Publishes the store's handles as `window.quelva.store`, by way of `expose`.
 */
import type { StoreHandles } from './storeHandles';
import { expose } from './twins';

export const offerStore = (handles: StoreHandles) => void expose('store', handles);
