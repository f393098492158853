import { defineSlice } from '@/core/store/defineSlice';
import type { IniSocketRecord } from './records';

type SocketState = {
  /** A connection has been announced. It stays true while the client reconnects by itself. */
  connected: boolean;
  /** How often it has been announced in this session. */
  connections: number;
  /** 1 asks the server for the events that were missed. */
  reanudarSesion: 0 | 1;
  forceDisconnection: boolean;
};

const initial: SocketState = { connected: false, connections: 0, reanudarSesion: 0, forceDisconnection: false };

/** Told for whoever follows the store's actions. */
const unchanged = (state: SocketState) => state;

export const socketSlice = defineSlice(initial, 'SOCKET_RESET', {
  SOCKET_CONNECTION_SUCCESS: (state, _announced: IniSocketRecord) => ({
    connected: true,
    connections: state.connections + 1,
    reanudarSesion: 1 as const,
  }),
  /** A write that may be done, and nothing was heard of it: what is on show is read again, as after a gap. */
  SOCKET_PUSHES_MISSED: (state, _: undefined) => ({ connections: state.connections + 1 }),
  SOCKET_RESET_RESUME_SESSION: (_, { reanudarSesion }: { reanudarSesion: 0 }) => ({ reanudarSesion }),
  SOCKET_DISCONNECTION_SUCCESS: () => ({ connected: false, forceDisconnection: false }),
  SOCKET_FORCE_DISCONECT: (state) => (state.forceDisconnection ? state : { forceDisconnection: true }),

  INIT_SOCKET: unchanged,
  SOCKET_EMIT_MESSAGE: unchanged,
  SOCKET_ERROR: unchanged,
});
