import type { Dispatch, RootState } from '@/core/store/store';
import type { SocketMessage } from './records';

/** `state` is the store as it stood when the message arrived. */
export type SocketHandler<Data = unknown> = (
  message: SocketMessage<Data>,
  state: RootState,
  dispatch: Dispatch,
) => void;

/** The handler of one kind, from one function for each of its sub-kinds. */
export function defineHandler(
  domain: string,
  subKinds: Record<string, SocketHandler<never>>,
  chosenBy: 'subtipo' | 'mensaje' = 'subtipo',
): SocketHandler {
  const handlers = new Map<unknown, SocketHandler<never>>(Object.entries(subKinds));
  return (message, state, dispatch) => {
    const handle = handlers.get(message[chosenBy]);
    if (handle) handle(message as SocketMessage<never>, state, dispatch);
    else dispatch({ type: 'SOCKET_ERROR', data: { error: `SOCKET - ${domain}: Mensaje desconocido`, data: message } });
  };
}
