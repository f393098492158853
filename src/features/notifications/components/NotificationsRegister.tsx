import { useEffect, useState } from 'react';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { cancelDeliveredNotifications } from '@/core/utils/clearNotices';
import { checkNotificationPermission } from '@/core/utils/permissions';
import { registerDevice } from '@/features/session/actions/device';
import { notices } from '@/platform/notices';
import { push } from '@/platform/push';
import { CHANNELS } from '../channels';
import { pressNotice, pressPush } from '../presses';

const CLEAR_DELAY_MS = 1000;

async function createChannels() {
  for (const channel of Object.values(CHANNELS)) await notices.createChannel(channel).catch(() => {});
}

/** Asks for leave to notify, registers the phone for pushes, and picks up the notice that started the app. */
export function NotificationsRegister() {
  const dispatch = useAppDispatch();
  const [asked, setAsked] = useState(false);
  const loggedUser = useAppSelector(({ user }) => !!user.loggedUser);
  // Due again at each return to the app, until it has succeeded: leave or network may have come meanwhile.
  const due = useAppSelector(({ device, app }) => !device.register && app.currentStateApp === 'active');
  const onLogin = useAppSelector(({ router }) => router.routeName === 'login');

  useEffect(() => {
    void checkNotificationPermission().then((result) => {
      setAsked(true);
      if (result === 'granted') void createChannels();
    });
    return () => void setTimeout(cancelDeliveredNotifications, CLEAR_DELAY_MS);
  }, []);

  // On the login screen a session that is still there is about to end.
  const signedIn = loggedUser && !onLogin;

  useEffect(() => {
    if (!asked || !signedIn || !due) return;
    let wanted = true;
    void (async () => {
      const token = (await checkNotificationPermission(true)) === 'granted' && (await push.getToken());
      if (token && wanted) await dispatch(registerDevice(token));
    })();
    return () => {
      wanted = false;
    };
  }, [dispatch, asked, signedIn, due]);

  useEffect(() => {
    if (!signedIn) return;
    void notices.takeInitial().then((notice) => dispatch(pressNotice(notice)));
    void push.takeInitial().then((message) => dispatch(pressPush(message)));
  }, [dispatch, signedIn]);

  return null;
}
