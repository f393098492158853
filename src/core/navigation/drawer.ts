/*
 * Opens and closes the drawer through the store. Closing a closed one dispatches nothing.
 */
import type { Thunk } from '../store/store';
import { drawerSlice } from './drawerSlice';

export const openDrawer = drawerSlice.actions.DRAWER_OPEN;

export const closeDrawer = (): Thunk => (dispatch, getState) => {
  if (getState().drawer.open) dispatch(drawerSlice.actions.DRAWER_CLOSE());
};
