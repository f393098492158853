import { useEffect } from 'react';
import { useAppDispatch } from '@/core/store/hooks';
import type { Thunk } from '@/core/store/store';
import { emitMessage } from '@/service/socket/socketSession';
import { useOnReconnect } from '@/service/socket/useOnReconnect';
import { getUsersStatusByIds } from './actions/presence';

/** What each open screen follows: one that closes must not end the subscriptions of another. */
const followers = new Set<{ ids: number[] }>();

const follow =
  (idsPersonas: string): Thunk =>
  (dispatch) => {
    if (!idsPersonas) return;
    const data = { idsPersonas: idsPersonas.split(',').map(Number) };
    dispatch(emitMessage({ message: 'personas.suscribirEstadosPersonas', data }));
    void dispatch(getUsersStatusByIds({ idsPersonas }));
  };

/** Keeps those persons' presence current while the caller is mounted. */
export function usePresenceOf(ids: readonly (number | undefined)[]) {
  const dispatch = useAppDispatch();
  const key = [...new Set(ids)].filter(Boolean).sort().join(',');
  // The server forgets the subscriptions with the connection.
  useOnReconnect(() => dispatch(follow(key)), { evenCovered: true });
  useEffect(() => {
    if (!key) return;
    const follower = { ids: key.split(',').map(Number) };
    followers.add(follower);
    dispatch(follow(key));
    return () => {
      followers.delete(follower);
      const wanted = new Set([...followers].flatMap((other) => other.ids));
      const idsPersonas = follower.ids.filter((id) => !wanted.has(id));
      if (idsPersonas.length)
        dispatch(emitMessage({ message: 'personas.desuscribirEstadosPersonas', data: { idsPersonas } }));
    };
  }, [dispatch, key]);
}
