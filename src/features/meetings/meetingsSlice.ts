import { defineSlice } from '@/core/store/defineSlice';

export const meetingsSlice = defineSlice({}, 'MEETINGS_RESET', {});
