import { useEffect, useRef } from 'react';
import { tellUntoldFailure } from '@/components/ui/overlays/failures';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { showBanner } from '@/components/ui/overlays/showBanner';
import { showToast } from '@/components/ui/overlays/showToast';
import { watchSession } from '@/core/sessionScope';
import { afterAction } from '@/core/store/afterAction';
import { useAppDispatch, useAppSelector } from '@/core/store/hooks';
import { getRouteNameFromStore } from '@/core/store/selectors';
import type { Dispatch } from '@/core/store/store';
import { isInvalidTokenError } from '@/core/utils/isInvalidTokenError';
import { sleep } from '@/core/utils/sleep';
import { checkIfIsValidToken } from '@/features/session/actions/signIn';
import { t } from '@/i18n';
import { quelva_azul } from '@/images/images';
import { network } from '@/platform/network';
import { clearState, type FailedCall } from '@/service/errors/errorsSlice';
import { canShowError, canShowErrorInToast } from '@/service/errors/errorTexts';
import { type Failure, failureText } from '@/service/ServiceFailure';

const isInvalidSession = (text: string) =>
  isInvalidTokenError({ text }) ||
  (text.includes('El TOKEN') && text.includes('no es válido para la persona con idPersona'));

/** The splash checks the session itself, and the login screen has none. */
const isInsideSession = () => !['', 'splash', 'login'].includes(getRouteNameFromStore());

/** One failed call proves little: the alert comes only when the phone says twice that it is offline. */
async function tellIfOffline() {
  for (let checks = 0; checks < 2; checks++) {
    await sleep(500);
    if ((await network.fetch()).isConnected) return sleep(500);
  }
  const [title, message] = [t('MVL_error_de_red'), t('MVL_compruebe_si_tiene_conexion_a_internet')];
  await showBanner({ type: 'error', title, message, image: quelva_azul, duration: 5000 });
}

/** Only a definite "not valid" signs out: a check without an answer may just be a tunnel. */
async function checkSession(text: string, dispatch: Dispatch, handleLogout: () => void) {
  const sameSession = watchSession();
  await sleep(1500);
  if (!sameSession() || !isInsideSession()) return;
  const outcome = await dispatch(checkIfIsValidToken());
  if (outcome.ok ? outcome.data !== false : !isInvalidSession(outcome.failure.text)) return;
  handleLogout();
  await showAlert(isInvalidTokenError({ text }) ? t('MSG_sesion_caducada') : text, '', undefined, {
    cancelable: false,
  });
}

afterAction('SAVE_FAILED', (failure: Failure, { dispatch }) => {
  tellUntoldFailure(failure);
  // Its toast names the network already; the banner would tell the same again.
  if (failure.kind === 'noAnswer') dispatch(clearState());
});

const isTold = (text: string) => canShowError(text) && canShowErrorInToast(text);

// Why a link failed is also told in an alert, which a toast's two seconds would not leave time to read.
let alerted: string | undefined;
afterAction('ERRORS_NET_ERROR', async ({ ws = '', error }: FailedCall) => {
  const text = failureText(error);
  if (!/^(enlaces|urlShortener)_/.test(ws) || text === alerted || !isTold(text)) return;
  alerted = text;
  await showAlert(t('MSG_atencion'), text);
  alerted = undefined;
});

/** Decides, in one place, what the person sees of a failure. */
export function DropdownAlertError({ handleLogout }: { handleLogout: () => void }) {
  const dispatch = useAppDispatch();
  const text = useAppSelector((state) => state.errors.globalError);
  const checking = useRef({ network: false, session: false });

  useEffect(() => {
    if (!text) return;
    const clear = () => dispatch(clearState());
    const checkOnce = async (subject: 'network' | 'session', check: () => Promise<unknown>) => {
      if (checking.current[subject]) return;
      checking.current[subject] = true;
      await check().finally(() => {
        checking.current[subject] = false;
      });
    };

    if (text.includes('Network Erro')) {
      void checkOnce('network', () => tellIfOffline().finally(clear));
      return;
    }
    if (isTold(text)) showToast(text);
    if (isInvalidSession(text) && isInsideSession()) {
      void checkOnce('session', () => checkSession(text, dispatch, handleLogout));
    }
    const timer = setTimeout(clear, 500);
    return () => clearTimeout(timer);
  }, [text, dispatch, handleLogout]);

  return null;
}
