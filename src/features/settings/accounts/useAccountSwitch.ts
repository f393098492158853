import { useCallback, useState } from 'react';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { watchSession } from '@/core/sessionScope';
import { useAppDispatch } from '@/core/store/hooks';
import type { Id } from '@/core/utils/sameId';
import { sleep } from '@/core/utils/sleep';
import { t } from '@/i18n';
import { canSwitchAccount, reloadAfterSwitch, switchAccount } from './switchAccount';

const SETTLING_MS = 500;

/** The screen and the dock each have their hook, and the screen can be left while its switch runs. */
let underWay = false;

/** The switch to a linked account, with its alerts, for the dock's pop-up and for the accounts screen. */
export function useAccountSwitch({ alertDelay = 0 } = {}) {
  const dispatch = useAppDispatch();
  const [switching, setSwitching] = useState(false);

  /** Resolves when the person has read the outcome. */
  const switchTo = useCallback(
    async (idPersona: Id): Promise<boolean> => {
      async function attempt() {
        const allowed = await dispatch(canSwitchAccount(idPersona));
        if (!allowed.ok) return allowed.failure.kind === 'cancelled' ? 'signedOut' : 'failed';
        const result = allowed.data ? await dispatch(switchAccount(idPersona)) : 'failed';
        if (result !== 'switched') return result;
        const sameSession = watchSession();
        await sleep(SETTLING_MS);
        setSwitching(false);
        await sleep(alertDelay);
        return sameSession() ? 'switched' : 'signedOut';
      }

      if (underWay) return false;
      underWay = true;
      setSwitching(true);
      const result = await attempt().finally(() => {
        underWay = false;
        setSwitching(false);
      });
      if (result === 'failed') await showAlert(t('MVL_error_al_cambiar_de_cuenta'));
      if (result !== 'switched') return false;
      dispatch(reloadAfterSwitch());
      await showAlert(t('MVL_cambio_de_cuenta_realizado_correctamente'), '', undefined, { cancelable: false });
      return true;
    },
    [dispatch, alertDelay],
  );

  return { switching, switchTo };
}
