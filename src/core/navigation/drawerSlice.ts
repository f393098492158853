/*
 * Keeps whether the drawer is open. Opening it twice returns the same state.
 */
import { defineSlice } from '../store/defineSlice';

export const drawerSlice = defineSlice({ open: false }, 'DRAWER_RESET', {
  DRAWER_OPEN: (state) => (state.open ? state : { open: true }),
  DRAWER_CLOSE: () => ({ open: false }),
});
