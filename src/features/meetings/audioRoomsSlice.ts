import { defineSlice } from '@/core/store/defineSlice';
import type { Id } from '@/core/utils/sameId';
import type { AudioRoomRecord } from './records';

export interface AudioRoomsState {
  rooms: Record<string, AudioRoomRecord>;
  connected: Record<string, HeadCount>;
}

type HeadCount = { numPersonas: number; timestamp?: number };

const initial: AudioRoomsState = { rooms: {}, connected: {} };

const storeRoom = (state: AudioRoomsState, { room }: { room: AudioRoomRecord }) => ({
  rooms: { ...state.rooms, [room.idRoom]: room },
});

export const audioRoomsSlice = defineSlice(initial, 'AUDIO_ROOMS_RESET', {
  AUDIO_ROOMS_CREATE_ROOM: storeRoom,
  AUDIO_ROOMS_GET_ROOM: storeRoom,
  AUDIO_ROOMS_CONNECTED_CLIENTS: (state, { idRoom, numPersonas, timestamp }: { idRoom: Id } & HeadCount) => {
    const isOlder = !!timestamp && timestamp < (state.connected[idRoom]?.timestamp ?? 0);
    return isOlder ? state : { connected: { ...state.connected, [idRoom]: { numPersonas, timestamp } } };
  },
  AUDIO_ROOMS_LEAVE_AUDIO_ROOM: (state, { idRoom }: { idRoom: Id }) => {
    const { [idRoom]: _room, ...rooms } = state.rooms;
    const { [idRoom]: _count, ...connected } = state.connected;
    return { rooms, connected };
  },
});
