import { useEffect } from 'react';
import { prepareEmojis } from '@/components/editor/emoji/EmojisUtils';
import { sessionTimeout, watchSession } from '@/core/sessionScope';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import type { Thunk } from '@/core/store/store';
import { clearSeenNotices } from '@/core/utils/clearNotices';
import { checkLocationPermission } from '@/core/utils/permissions';
import { prefetchCalendars } from '@/features/calendar/actions/events';
import { getMissedCalls } from '@/features/contacts/actions';
import { getUserDefaults } from '@/features/session/actions/preferences';
import { loadOwnTags } from '@/features/tags/actions';
import { getTimes } from '@/features/worktime/actions';
import { crashReporter } from '@/platform/crashReporter';
import { reportStoredError } from '@/service/errors/uncaught';
import { useOnReconnect } from '@/service/socket/useOnReconnect';

const LOADS_DELAY_MS = 2000;
const CLEAR_NOTICES_DELAY_MS = 3000;

const arrive = (): Thunk => (dispatch) => {
  const sameSession = watchSession();
  dispatch(reportStoredError());
  void dispatch(getMissedCalls());
  dispatch(prefetchCalendars());
  sessionTimeout(async () => {
    await checkLocationPermission();
    if (!sameSession()) return;
    void dispatch(getUserDefaults());
    dispatch(loadOwnTags());
    void dispatch(getTimes({ activos: true }));
  }, LOADS_DELAY_MS);
  sessionTimeout(prepareEmojis, LOADS_DELAY_MS);
  sessionTimeout(clearSeenNotices, CLEAR_NOTICES_DELAY_MS);
};

/** The first connection is part of the arrival. Before a later one, a start or stop may have gone unheard. */
const catchUp = (): Thunk => (dispatch, getState) => {
  if (getState().socket.connections > 1) void dispatch(getTimes({ activos: true }));
};

/** What is done once after each sign-in or start, late enough to leave the first drawing alone. It draws nothing. */
export function ArrivalChores() {
  const dispatch = useAppDispatch();
  useEffect(() => dispatch(arrive()), [dispatch]);
  useOnReconnect(() => dispatch(catchUp()), { evenCovered: true });
  // The home outlives a switch of accounts.
  const idPersona = useAppSelector(({ user }) => user.user?.idPersona);
  useEffect(() => {
    if (idPersona) crashReporter.setAttribute('idPersona', String(idPersona));
  }, [idPersona]);
  return null;
}
