/*
 * Turns the socket's chronometer messages into store actions. Started chronometers wait in burst
 * until the messages pause, then go out in one action, while records that come with a changed
 * interval are stored at once and take their waiting copy out first. The burst and its timer are
 * shared by the whole module.
 */
import type { Flag } from '@/core/records';
import { onSessionEnd, sessionTimeout } from '@/core/sessionScope';
import { afterAction } from '@/core/store/afterAction';
import { type Id, sameId } from '@/core/utils/sameId';
import { defineHandler, type SocketHandler } from '@/service/socket/defineHandler';
import type { SocketMessage } from '@/service/socket/records';
import { linkToActivity } from './actions';
import type { ChronometerRecord } from './records';
import { timesSlice } from './timesSlice';

type WithRecord = { cronometro?: ChronometerRecord } | undefined;

const { actions } = timesSlice;
/**
 * Counted from the last message: ones at 0, 100 and 200 ms go out together at 450.
 */
const BURST_MS = 250;

// Starting one chronometer may stop several, each with an event of its own: they are drawn together.
let burst: ChronometerRecord[] = [];
let cancelBurst: (() => void) | undefined;

/**
 * A waiting copy would otherwise overwrite the newer record when the burst goes out, or bring back
 * a deleted chronometer.
 */
function dropFromBurst({ idCronometro }: { idCronometro: Id }) {
  burst = burst.filter((waiting) => !sameId(waiting.idCronometro, idCronometro));
}

afterAction('TIMES_DELETE_TIME', dropFromBurst);
onSessionEnd(() => {
  burst = [];
});

const storeAtOnce: SocketHandler<WithRecord> = ({ data }, _, dispatch) => {
  if (!data?.cronometro) return;
  dropFromBurst(data.cronometro);
  dispatch(actions.TIMES_USE_TIME({ cronometro: data.cronometro }));
};

export const manageTimesMessages = defineHandler('tiempo', {
  usarCronometro: ({ data }: SocketMessage<WithRecord>, _, dispatch) => {
    if (!data?.cronometro) return;
    for (const action of linkToActivity(data.cronometro)) dispatch(action);
    burst.push(data.cronometro);
    cancelBurst?.();
    cancelBurst = sessionTimeout(() => {
      const cronometros = burst;
      burst = [];
      // If the waiting ones were all dropped, cronometro is undefined and the reducer leaves the
      // state alone.
      if (cronometros.length > 1) dispatch(actions.TIMES_USE_TIMES({ cronometros }));
      else dispatch(actions.TIMES_USE_TIME({ cronometro: cronometros[0] }));
    }, BURST_MS);
  },
  addCronometro: (message: SocketMessage<WithRecord>, state, dispatch) => {
    if (!message.data?.cronometro?.QuelvaData?.id) storeAtOnce(message, state, dispatch);
  },
  addIntervalCronometro: storeAtOnce,
  editIntervalCronometro: storeAtOnce,
  setNotaCronometro: ({ data }: SocketMessage<{ idCronometro: Id; cronometroTieneNotas?: Flag }>, _, dispatch) => {
    dispatch(actions.TIMES_HAS_NOTES_TIME(data));
  },
});
