import { defineSlice } from '@/core/store/defineSlice';

/** Files go by their key; times are in seconds. */
export interface AudioPlayerState {
  rate: number;
  position: Record<string, number>;
  duration: Record<string, number>;
  /** The one voice note that sounds. */
  playing: string | null;
  /** The one that could not be played. */
  failed: string | null;
}

const initial: AudioPlayerState = { rate: 1, position: {}, duration: {}, playing: null, failed: null };

export const audioPlayerSlice = defineSlice(initial, 'AUDIO_PLAYER_RESET', {
  AUDIO_PLAYER_RATE: (_, { rate }: { rate: number }) => ({ rate }),
  AUDIO_PLAYER_POSITION: (state, { idFichero, position }: { idFichero: string; position: number }) => ({
    position: { ...state.position, [idFichero]: position },
  }),
  AUDIO_PLAYER_DURATION: (state, { idFichero, duration }: { idFichero: string; duration: number }) => ({
    duration: { ...state.duration, [idFichero]: duration },
  }),
  AUDIO_PLAYER_STATE: (
    state,
    { playing = null, failed = null }: { playing?: string | null; failed?: string | null },
  ) => (playing === state.playing && failed === state.failed ? state : { playing, failed }),
});
