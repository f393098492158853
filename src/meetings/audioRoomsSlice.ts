/*
 * Defines an empty store slice with no cases of its own.
 */
import { defineSlice } from '@/app/store/defineSlice';

export const audioRoomsSlice = defineSlice({}, 'AUDIO_ROOMS_RESET', {});
