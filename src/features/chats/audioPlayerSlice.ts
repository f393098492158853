import { defineSlice } from '@/core/store/defineSlice';

export interface AudioPlayerState {
  rate: number;
  position: Record<string, number>;
  duration: Record<string, number>;
}

const initial: AudioPlayerState = { rate: 1, position: {}, duration: {} };

export const audioPlayerSlice = defineSlice(initial, 'AUDIO_PLAYER_RESET', {});
