/*
 * Sets up the store slice for icons, which starts with both values null.
 */
import { defineSlice } from '@/core/store/defineSlice';

export interface IconsState {
  icons: unknown[] | null;
  updadedIcons: number | null;
  error?: string | null;
}

const initial: IconsState = { icons: null, updadedIcons: null };

export const iconsSlice = defineSlice(initial, 'ICONS_RESET', {});
