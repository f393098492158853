/*
 * Draws nothing and steers the socket from store state through effects: one opens or closes it as
 * the sign-in changes, one carries out a forced close, one closes it on unmount. Pushed payloads
 * go through `wiring` to a message handler that is loaded on demand.
 */
import { useEffect } from 'react';
import { watchSession } from '@/core/sessionScope';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { updateUserState } from '@/features/session/actions/presence';
import { getCountersOfOperator } from '@/features/support/actions';
import { disconnect, initSocket, type SocketWiring } from '@/service/socket/socketSession';
import { loadRest } from './loadRest';

const FORCED_CLOSE_DELAY_MS = 1000;

const wiring: SocketWiring = {
  onPayload: (payload) => (dispatch) => {
    // Taken before the wait, so a payload that arrives in one session is dropped if another has
    // begun by the time the handler is loaded.
    const sameSession = watchSession();
    void loadRest().then((rest) => sameSession() && dispatch(rest.manageSocketMessage(payload)));
  },
  afterAnnouncement: [
    { delay: 500, action: updateUserState({ newState: 'conectado' }) },
    { delay: 2000, action: getCountersOfOperator() },
  ],
};

/** Keeps the socket open exactly while a person is signed in. */
export function SocketConnection() {
  const dispatch = useAppDispatch();
  const loggedUser = useAppSelector((state) => !!state.user.loggedUser);
  const hasPerson = useAppSelector((state) => !!state.user.user);
  const { connected, forceDisconnection } = useAppSelector((state) => state.socket);

  useEffect(() => {
    if (!loggedUser) dispatch(disconnect());
    else if (hasPerson && !connected) void dispatch(initSocket(wiring));
  }, [dispatch, loggedUser, hasPerson, connected]);

  useEffect(() => {
    if (!connected || !forceDisconnection) return;
    const timer = setTimeout(() => dispatch(disconnect()), FORCED_CLOSE_DELAY_MS);
    // If the socket closes or the flag is withdrawn within the second, the planned close is
    // cancelled and cannot hit a later connection.
    return () => clearTimeout(timer);
  }, [dispatch, connected, forceDisconnection]);

  useEffect(() => () => dispatch(disconnect()), [dispatch]);

  return null;
}
