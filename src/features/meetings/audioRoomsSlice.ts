import { defineSlice } from '@/core/store/defineSlice';

export const audioRoomsSlice = defineSlice({}, 'AUDIO_ROOMS_RESET', {});
