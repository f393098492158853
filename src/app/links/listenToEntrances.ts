import { watchSession } from '@/core/sessionScope';
import type { AppStore } from '@/core/store/store';
import { setLinkRouter } from '@/features/links/decodeLink';
import { pressNotice, pressPush } from '@/features/notifications/presses';
import { notices } from '@/platform/notices';
import { push } from '@/platform/push';
import { loadRest } from '../shell/loadRest';

/** At program load, since the system may start the app without a screen for a press on a notice, or a reply in one. */
export function listenToEntrances({ dispatch }: AppStore) {
  notices.onEvent(async (event) => {
    if (event.kind === 'press') dispatch(pressNotice(event.notice));
    else await dispatch((await loadRest()).replyFromNotice(event.notice, event.text));
  });
  push.onOpened((message) => dispatch(pressPush(message)));
  setLinkRouter((link) => async () => {
    const sameSession = watchSession();
    const { routeLink } = await loadRest();
    if (sameSession()) await dispatch(routeLink(link));
  });
}
