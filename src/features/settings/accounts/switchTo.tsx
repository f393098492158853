/*
 * Runs a switch from the question to the server up to the alert, under a cover that blocks the
 * screen. `attempt` joins the permission and the switch into one of three results. Only a failure
 * and a success are told; a sign-out ends silently with false.
 */
import { BusyCover } from '@/components/ui/BusyCover';
import { ModalLayer } from '@/components/ui/overlays/ModalLayer';
import { openOverlay } from '@/components/ui/overlays/openOverlay';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { watchSession } from '@/core/sessionScope';
import type { Thunk } from '@/core/store/store';
import type { Id } from '@/core/utils/sameId';
import { sleep } from '@/core/utils/sleep';
import { t } from '@/i18n';
import { canSwitchAccount, reloadAfterSwitch, switchAccount } from './switchAccount';

const SETTLING_MS = 500;

/**
 * The switch leaves the session halfway, so the window must outlive it. The empty `onClose` keeps
 * it open until the signal aborts.
 */
const busyWindow = () => (
  <ModalLayer outlivesSession onClose={() => {}}>
    <BusyCover />
  </ModalLayer>
);

const attempt =
  (idPersona: Id): Thunk<ReturnType<ReturnType<typeof switchAccount>>> =>
  async (dispatch) => {
    const allowed = await dispatch(canSwitchAccount(idPersona));
    // A cancelled request means a sign-out, which must not raise the failure alert.
    if (!allowed.ok) return allowed.failure.kind === 'cancelled' ? 'signedOut' : 'failed';
    // An answer other than yes counts as a failure, and the switch isn't started.
    return allowed.data ? dispatch(switchAccount(idPersona)) : 'failed';
  };

/**
 * Shared by all callers, so two places in the app can't switch at the same time.
 */
let underWay = false;

/** The switch to a linked account. It tells its outcome, and resolves when the person has read that. */
export const switchTo =
  (idPersona: Id, { alertDelay = 0 } = {}): Thunk<Promise<boolean>> =>
  async (dispatch) => {
    if (underWay) return false;
    underWay = true;
    const busy = new AbortController();
    void openOverlay(busyWindow, { outlivesSession: true, signal: busy.signal });
    const result = await dispatch(attempt(idPersona));
    // Taken after the attempt, because the switch itself leaves a session. From here on, a change
    // means a sign-out.
    const sameSession = watchSession();
    if (result === 'switched') await sleep(SETTLING_MS);
    // The cover goes before the alert, which would otherwise have to appear along with it.
    busy.abort();
    underWay = false;

    if (result === 'failed') await showAlert(t('MVL_error_al_cambiar_de_cuenta'));
    if (result !== 'switched') return false;
    await sleep(alertDelay);
    // Catches a sign-out during either pause, before anything is loaded or told.
    if (!sameSession()) return false;
    // Starts before the alert, so the data loads while the person reads.
    dispatch(reloadAfterSwitch());
    await showAlert(t('MVL_cambio_de_cuenta_realizado_correctamente'), '', undefined, { cancelable: false });
    return true;
  };
