import { endSessionScope, type SessionEnd } from '@/core/sessionScope';
import { webCookies } from '@/platform/webCookies';
import { cancelPendingRequest } from './pendingRequests';

/** From here on no answer, timer or socket message of the session that was reaches the store. */
export function leaveSession(reason: SessionEnd) {
  endSessionScope(reason);
  cancelPendingRequest();
  // They open the person's mail, and outlive a restart.
  void webCookies.clear();
}
