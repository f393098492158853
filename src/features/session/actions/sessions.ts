/*
 * Lists the person's open sessions and closes one of them by its key.
 */
import { callServer, saveOnServer } from '@/service/callServer';
import { found } from '@/service/found';
import { type SessionRecord, sessionsSlice } from '../sessionsSlice';

const { actions } = sessionsSlice;

export const getSessions = () =>
  callServer(
    'sessionsPersona_getSesionesDeIdPersona',
    {},
    {
      // A missing list becomes an empty one, so the look-up below can search it without a check.
      pick: (data?: { arraySesiones?: SessionRecord[] }) => ({ sessions: data?.arraySesiones ?? [] }),
      store: actions.SESSIONS_GET_SESSIONS,
      keepPushed: ['SESSIONS_CLOSE_SESSION'],
    },
  );

export const closeSession = ({ key }: SessionRecord) =>
  saveOnServer(
    'sessionsPersona_cerrarSesionDePersona',
    { key },
    {
      // The key that was sent tells the store which session went.
      store: () => actions.SESSIONS_CLOSE_SESSION({ keySession: key }),
      repeatable: true,
      lookUp: found(getSessions(), ({ sessions }) => !sessions.some((session) => session.key === key)),
    },
  );
