/*
 * Defines an empty store slice with no cases of its own.
 */
import { defineSlice } from '@/app/store/defineSlice';

export const meetingsSlice = defineSlice({}, 'MEETINGS_RESET', {});
