import type { Thunk } from '@/core/store/store';
import { clearSeenNotices } from '@/core/utils/clearNotices';
import { notices, type ShownNotice } from '@/platform/notices';
import type { PushMessage } from '@/platform/push';
import { parsePayload } from './backgroundPush';
import { notificationsSlice } from './notificationsSlice';
import type { PressedNotice } from './records';

const CLEAR_DELAY_MS = 1000;

const LISTED = ['notification', '1', '6', '8', '9', '10', '12', '15', '16', '20', '26', '27', '44', '45', '46'];

/** Whether a pressed notice tells of something in the list of notifications. */
export const leadsToList = ({ category }: PressedNotice['data']) => LISTED.includes(String(category));

// A press that starts the app is told twice: as an event, and as the notice that opened it.
let lastPress: string | undefined;

/** Leaves the press in the store, where it waits until the app can open it. */
const handlePress =
  (data: PressedNotice['data'], key: string | undefined): Thunk =>
  (dispatch) => {
    if (key && key === lastPress) return;
    lastPress = key;
    const notification = { data, userInteractionDate: Date.now() };
    dispatch(notificationsSlice.actions.NOTIFICATIONS_USER_INTERACTION_NOTIFICATION({ notification }));
    setTimeout(clearSeenNotices, CLEAR_DELAY_MS);
  };

export const pressNotice =
  (notice: ShownNotice | undefined): Thunk =>
  (dispatch) => {
    if (!notice) return;
    dispatch(handlePress(notice.data, `${notice.id}:${notice.shownAt}`));
    // The timer's id may have been taken over by a new one that is still scheduled.
    if (!notice.data.type) notices.cancel(notice.id).catch(() => {});
  };

export const pressPush =
  (message: PushMessage | null | undefined): Thunk =>
  (dispatch) => {
    const payload = parsePayload(message?.data?.payload);
    if (payload) dispatch(handlePress(payload, message?.messageId));
  };
