import { showAlert } from '@/components/ui/overlays/showAlert';
import { setNeedDestroyDatabase } from '@/core/LocalStore';
import { resetTo } from '@/core/navigation/navigation';
import { sleep } from '@/core/utils/sleep';
import { type TextKey, t } from '@/i18n';
import { appState } from '@/platform/appState';
import { type BiometricAnswer, type BiometricFailure, biometrics } from '@/platform/biometrics';
import { isIOS } from '@/platform/os';
import { askPin } from './askPin';
import { closeAppUntilReturn, nextReturn } from './closeAppUntilReturn';

type FailureOutcome = { next: 'pin' | 'signOut' | 'closeApp'; notice?: TextKey };

/** What follows each failure of the sensor. None lets anybody in. */
function outcomeOfFailure(failure: BiometricFailure, hasPin: boolean): FailureOutcome {
  switch (failure) {
    case 'lockedBriefly':
      return {
        next: 'closeApp',
        notice:
          'MSG_la_autenticacion_no_se_realizo_correctamente_el_dispositivo_se_encuentra_actualmente_en_un_bloqueo_de_30_segundos',
      };
    case 'lockedUntilPassword':
      return {
        next: 'closeApp',
        notice:
          'MSG_la_autenticacion_no_se_realizo_correctamente_el_dispositivo_debe_desbloquearse_mediante_contrasena',
      };
    case 'unavailable':
      return { next: hasPin ? 'pin' : 'signOut' };
    case 'cancelled':
      return { next: hasPin ? 'pin' : 'closeApp' };
    case 'other':
      return { next: 'closeApp' };
  }
}

/** The system's prompt needs a moment to leave before anything else can show. */
const PROMPT_LEAVES_MS = 500;

/**
 * Android never answers a prompt that is asked for in the background, and cancels an open one when the screen goes
 * off or a call comes in. Neither is the person's answer, so they are asked when they are back.
 */
async function askSensor(signal: AbortSignal): Promise<BiometricAnswer> {
  if (appState.current() === 'background') await nextReturn();
  if (signal.aborted) return 'cancelled';

  let interrupted = false;
  const stopWatching = appState.subscribe((state) => {
    interrupted ||= state === 'background';
  });
  const texts = { description: t('MSG_escanea_tu_huella_para_continuar_en_quelva'), cancel: t('MSG_cancelar') };
  const answer = await biometrics.prompt(texts).catch(() => 'other' as const);
  if (answer !== 'recognised') await sleep(PROMPT_LEAVES_MS);
  stopWatching();
  return interrupted && answer !== 'recognised' ? askSensor(signal) : answer;
}

async function attempt(signal: AbortSignal): Promise<'passed' | 'signOut' | 'closeApp'> {
  const answer = await askSensor(signal);
  if (answer === 'recognised') return 'passed';

  const { next, notice } = outcomeOfFailure(answer, isIOS);
  if (notice && !signal.aborted) await showAlert(t('MSG_atencion'), t(notice), undefined, { aboveLock: true });
  if (next !== 'pin') return next;
  const result = await askPin('enter', signal);
  if (result !== 'removed') return result === 'done' ? 'passed' : 'closeApp';
  setNeedDestroyDatabase();
  return 'signOut';
}

/**
 * Asks until the person has proved who they are. False when they were sent to the login screen instead, which signs
 * them out, or when the signal withdrew the question.
 */
export async function passGate(signal: AbortSignal): Promise<boolean> {
  signal.addEventListener('abort', biometrics.release, { once: true });
  while (!signal.aborted) {
    const verdict = await attempt(signal);
    if (signal.aborted) break;
    if (verdict === 'passed') return true;
    if (verdict === 'signOut') {
      // A transition would show the screens that the gate is guarding.
      resetTo('login', { noAnimation: true });
      break;
    }
    await closeAppUntilReturn();
  }
  return false;
}
