import { io, type Socket } from 'socket.io-client';
import { AppConfig } from '@/core/AppConfig';
import { getAppInfo } from '@/core/appInfo';
import { getUserAgent, getUserCredentialsToRequest } from '@/core/LocalStore';
import { sessionTimeout, watchSession } from '@/core/sessionScope';
import type { Thunk } from '@/core/store/store';
import type { IniSocketRecord } from './records';
import { cancelPendingRefreshes } from './refreshSignals';
import { socketSlice } from './socketSlice';

/** What the features want of the socket. The shell hands it in, so that this file imports none of them. */
export type SocketWiring = {
  onPayload: (payload: unknown) => Thunk;
  afterAnnouncement: { delay: number; action: Thunk<unknown> }[];
};

type Connection = { client?: Socket; cancelTimers: (() => void)[]; isOfThisSession: () => boolean };

const RECONNECT_AFTER_SERVER_DROP_MS = 1000;
const RECONNECT_AFTER_REFUSAL_MS = 5000;

const { actions } = socketSlice;

let connection: Connection | undefined;

function endTimers(of: Connection) {
  for (const cancel of of.cancelTimers.splice(0)) cancel();
}

export const initSocket =
  (wiring: SocketWiring): Thunk<Promise<void>> =>
  async (dispatch) => {
    if (connection) return;
    // The slot is taken before the wait, so that a second call finds it filled and a sign-out can empty it.
    const opened: Connection = { cancelTimers: [], isOfThisSession: watchSession() };
    connection = opened;
    const userAgent = await getUserAgent();
    if (connection !== opened) return;

    const { url, port, resource } = AppConfig.connectionSocket;
    const client = io(`${url}:${port}/${resource}`, {
      ...(!AppConfig.isDevMode && { transports: ['websocket'] }),
      extraHeaders: { 'User-Agent': userAgent },
      forceNew: true,
    });
    opened.client = client;
    client.on('connect', () => dispatch(afterConnect(opened, wiring)));
    client.on('send', (payload: unknown) => {
      // After an account switch the server speaks to the old account until the new one is announced.
      if (opened.isOfThisSession()) dispatch(wiring.onPayload(payload));
    });
    // The client tries again by itself, except when it was the server that dropped or refused it.
    const reconnectIn = (ms: number) => () => {
      endTimers(opened);
      if (client.active) return;
      const timer = setTimeout(() => client.connect(), ms);
      opened.cancelTimers.push(() => clearTimeout(timer));
    };
    client.on('disconnect', reconnectIn(RECONNECT_AFTER_SERVER_DROP_MS));
    client.on('connect_error', reconnectIn(RECONNECT_AFTER_REFUSAL_MS));
    dispatch({ type: 'INIT_SOCKET', data: {} });
  };

const afterConnect =
  (opened: Connection, { afterAnnouncement }: SocketWiring): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { reanudarSesion } = getState().socket;
    const credentials = await getUserCredentialsToRequest();
    if (!credentials || connection !== opened) return;
    const { idPersona, interno, idEntornoPersona, idsEntornosPersona, SESSION_ID } = credentials;
    const record: IniSocketRecord = {
      idPersona,
      interno: String(interno ?? 0),
      idEntornoPersona,
      idsEntornosPersona,
      loginEspecial: false,
      reanudarSesion,
      SESSION_ID,
      ...getAppInfo(),
    };
    opened.isOfThisSession = watchSession();
    opened.client?.emit('iniSocket', record);
    dispatch(actions.SOCKET_CONNECTION_SUCCESS(record));
    for (const { delay, action } of afterAnnouncement) {
      opened.cancelTimers.push(sessionTimeout(() => dispatch(action), delay));
    }
  };

export const disconnect = (): Thunk => (dispatch) => {
  if (!connection) return;
  endTimers(connection);
  connection.client?.removeAllListeners().close();
  connection = undefined;
  cancelPendingRefreshes();
  dispatch(actions.SOCKET_DISCONNECTION_SUCCESS());
};

export const emitMessage =
  (event: { message: string; data: unknown }): Thunk =>
  (dispatch) => {
    if (!connection?.client) return;
    connection.client.emit(event.message, event.data);
    dispatch({ type: 'SOCKET_EMIT_MESSAGE', data: event });
  };

export const forceDisconnection = actions.SOCKET_FORCE_DISCONECT;
