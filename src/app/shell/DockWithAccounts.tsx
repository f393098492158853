/*
 * Opens a picker of linked accounts over the dock and passes the chosen one to the account switch
 * once two timers have run. While the switch is under way, a cover is drawn after the dock and its
 * children.
 */
import { type ReactNode, useCallback } from 'react';
import { BusyCover } from '@/components/ui/BusyCover';
import { openOverlay } from '@/components/ui/overlays/openOverlay';
import { goBack } from '@/core/navigation/navigation';
import { sessionTimeout } from '@/core/sessionScope';
import { getUserFromStore } from '@/core/store/selectors';
import { AccountsModal } from '@/features/home/dock/AccountsModal';
import { Dock } from '@/features/home/dock/Dock';
import type { LongPressAction } from '@/features/home/dock/DockContentItem';
import { type LinkedAccountEntry, linkedAccountsOf } from '@/features/settings/accounts/linkedAccountsOf';
import { useAccountSwitch } from '@/features/settings/accounts/useAccountSwitch';

/**
 * The two waits add up: a choice made at 0 ms goes back at 250 and switches at 750.
 */
const STRIP_LEAVES_MS = 250;
const SCREEN_LEAVES_MS = 500;

/** The dock, with the switch to a linked account behind a long press on its profile picture. */
export function DockWithAccounts({ children }: { children: ReactNode }) {
  const { switching, switchTo } = useAccountSwitch();

  const longPressAction = useCallback<LongPressAction>(
    async (id, position) => {
      // Read at the moment of the press, so the list is current without the component subscribing
      // to the user.
      const accounts = linkedAccountsOf(getUserFromStore());
      if (id !== 'perfil' || accounts.length === 0) return;

      // The second timer starts inside the first, which keeps going back ahead of the switch.
      const select = ({ idPersona }: LinkedAccountEntry) =>
        sessionTimeout(() => {
          goBack();
          sessionTimeout(() => switchTo(idPersona), SCREEN_LEAVES_MS);
        }, STRIP_LEAVES_MS);
      await openOverlay(({ dismiss }) => (
        <AccountsModal
          accounts={accounts}
          positionModal={position}
          handleSelectAccount={select}
          handleClose={dismiss}
        />
      ));
    },
    [switchTo],
  );

  return (
    <>
      <Dock longPressAction={longPressAction}>{children}</Dock>
      {switching && <BusyCover />}
    </>
  );
}
