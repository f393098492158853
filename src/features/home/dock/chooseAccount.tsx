/*
 * Opens the strip of linked accounts and carries out the choice in two timed steps. After a choice
 * at 0 ms the screen goes back at 250, and the switch starts at 750. Both timers are tied to the
 * session.
 */
import { openOverlay } from '@/components/ui/overlays/openOverlay';
import { goBack } from '@/core/navigation/navigation';
import { sessionTimeout } from '@/core/sessionScope';
import type { Thunk } from '@/core/store/store';
import { type LinkedAccountEntry, linkedAccountsOf } from '@/features/settings/accounts/linkedAccountsOf';
import { switchTo } from '@/features/settings/accounts/switchTo';
import { AccountsModal } from './AccountsModal';
import type { DockPosition } from './DockContentItem';

const STRIP_LEAVES_MS = 250;
const SCREEN_LEAVES_MS = 500;

/** Offers the linked accounts beside the dock's profile picture, and switches to the chosen one. */
export const chooseAccount =
  (position: DockPosition): Thunk =>
  (dispatch, getState) => {
    const accounts = linkedAccountsOf(getState().user.user);
    const select = ({ idPersona }: LinkedAccountEntry) =>
      sessionTimeout(() => {
        goBack();
        // Started inside the first timer, so the wait counts from going back and not from the
        // press.
        sessionTimeout(() => dispatch(switchTo(idPersona)), SCREEN_LEAVES_MS);
      }, STRIP_LEAVES_MS);
    // Without linked accounts no overlay opens, and the long press has no effect.
    if (accounts.length === 0) return;
    void openOverlay(({ dismiss }) => (
      <AccountsModal accounts={accounts} positionModal={position} handleSelectAccount={select} handleClose={dismiss} />
    ));
  };
