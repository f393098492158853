import { defineSlice } from '@/core/store/defineSlice';
import type { Id } from '@/core/utils/sameId';

type HeadCount = { numPersonas: number; timestamp?: number };

export interface AudioRoomsState {
  /** Who is in each room, by its id. */
  connected: Record<string, HeadCount>;
}

const initial: AudioRoomsState = { connected: {} };

export const audioRoomsSlice = defineSlice(initial, 'AUDIO_ROOMS_RESET', {
  AUDIO_ROOMS_CONNECTED_CLIENTS: (state, { idRoom, numPersonas, timestamp }: { idRoom: Id } & HeadCount) => {
    // Counts can arrive out of order: after one stamped 8, one stamped 5 is dropped. A count
    // without a timestamp is taken as it comes, and the next stamped one is then compared with 0.
    const isOlder = !!timestamp && timestamp < (state.connected[idRoom]?.timestamp ?? 0);
    return isOlder ? state : { connected: { ...state.connected, [idRoom]: { numPersonas, timestamp } } };
  },
  AUDIO_ROOMS_LEAVE_AUDIO_ROOM: (state, { idRoom }: { idRoom: Id }) => {
    // Takes the room's key out altogether, so its banner reads 0 people.
    const { [idRoom]: _, ...connected } = state.connected;
    return { connected };
  },
});
