/*
 * Runs the chores that follow a sign-in or start, once per mounting of the hook. A stored error is
 * reported and the person's id given to the crash reporter at once; the loads and the emojis wait
 * two seconds, and delivered notifications are cleared after three.
 */
import { useEffect } from 'react';
import { sessionTimeout, watchSession } from '@/app/sessionScope';
import { useAppDispatch } from '@/app/store/hooks';
import type { Thunk } from '@/app/store/store';
import { checkLocationPermission } from '@/app/utils/permissions';
import { prepareEmojis } from '@/components/editor/emoji/EmojisUtils';
import { cancelDeliveredNotifications } from '@/notifications/delivered';
import { crashReporter } from '@/platform/crashReporter';
import { reportStoredError } from '@/service/errors/uncaught';
import { getUserDefaults } from '@/session/actions/preferences';
import { getTimes } from '@/worktime/actions';

const LOADS_DELAY_MS = 2000;
const CLEAR_NOTICES_DELAY_MS = 3000;

const arrive = (): Thunk => (dispatch, getState) => {
  const sameSession = watchSession();
  dispatch(reportStoredError());
  sessionTimeout(async () => {
    await checkLocationPermission();
    // The permission check may finish after the session has ended, and the loads would then run
    // for the wrong one.
    if (!sameSession()) return;
    void dispatch(getUserDefaults());
    void dispatch(getTimes({ activos: true }));
  }, LOADS_DELAY_MS);
  sessionTimeout(prepareEmojis, LOADS_DELAY_MS);
  sessionTimeout(cancelDeliveredNotifications, CLEAR_NOTICES_DELAY_MS);
  const idPersona = getState().user.user?.idPersona;
  if (idPersona) crashReporter.setAttribute('idPersona', String(idPersona));
};

/** What is done once after each sign-in or start, most of it late enough to leave the first drawing alone. */
export function useArrivalChores() {
  const dispatch = useAppDispatch();
  useEffect(() => dispatch(arrive()), [dispatch]);
}
