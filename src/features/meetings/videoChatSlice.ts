import { defineSlice } from '@/core/store/defineSlice';

export const videoChatSlice = defineSlice({}, 'VIDEO_CHAT_RESET', {});
