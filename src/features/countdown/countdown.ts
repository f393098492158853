import { confirm } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { push } from '@/core/navigation/navigation';
import { onSessionEnd } from '@/core/sessionScope';
import type { Thunk } from '@/core/store/store';
import { CHANNELS } from '@/features/notifications/channels';
import { t } from '@/i18n';
import { notices } from '@/platform/notices';
import { countdownSlice } from './countdownSlice';
import { type TimerRecord, timerSeconds } from './records';

const END_NOTICE = 'temporizador';

const cancelEndNotice = () => void notices.cancel(END_NOTICE).catch(() => {});

onSessionEnd(cancelEndNotice);

/** A device keeps one countdown, also once it has run out. False when that place is taken. */
const setAssistantTimer =
  (timer: number, expires: number): Thunk<boolean> =>
  (dispatch, getState) => {
    const taken = getState().countdown.timer !== 0;
    if (taken) void showAlert(t('MSG_ya_existe_un_temporizador'));
    else dispatch(countdownSlice.actions.ASSISTANT_TIMER({ timer, expires }));
    return !taken;
  };

/** `tiempo` is its length in seconds. */
export const startCountdown =
  (tiempo?: unknown): Thunk =>
  (dispatch) => {
    const seconds = timerSeconds(tiempo);
    const expires = Date.now() + seconds * 1000;
    if (!dispatch(setAssistantTimer(seconds, expires))) return;
    const notice = {
      id: END_NOTICE,
      channel: CHANNELS.general,
      title: t('MSG_temporizador'),
      body: t('MSG_temporizador_finalizado'),
      data: { type: 'temporizador', value: seconds },
    };
    // Without leave to show notices the countdown still runs on screen.
    notices.schedule(notice, expires).catch(() => {});
  };

/** Takes over a timer that somebody shared, with the time that it has left. */
export const copyCountdown = ({ tiempo, caduca }: TimerRecord) => setAssistantTimer(tiempo, caduca);

export const resetAssistantTimer = (): Thunk => (dispatch) => {
  cancelEndNotice();
  dispatch(countdownSlice.actions.ASSISTANT_TIMER_RESET());
};

/** For the return from the background: a countdown that ran out meanwhile goes. */
export const dropEndedCountdown = (): Thunk => (dispatch, getState) => {
  const { timer, expires } = getState().countdown;
  if (timer && expires <= Date.now()) dispatch(resetAssistantTimer());
};

/** For a press on the end notice. The return from the background may have dropped the countdown already. */
export const askAboutEndedCountdown = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  if (!getState().countdown.timer) return void showAlert(t('MSG_temporizador_finalizado'));
  const buttons = { cancelText: t('MSG_mantener'), acceptText: t('MSG_eliminar'), cancelable: false };
  if (await confirm(t('MSG_temporizador_finalizado'), '', buttons)) dispatch(resetAssistantTimer());
};

/** Opens the chat list; the chosen conversation sends the timer. */
export const shareTimer = (value: TimerRecord) =>
  push('shareWith', { shareDataFromSelector: { type: 'timer', value } });
