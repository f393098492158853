/*
 * Starts the chronometer of a task, a post or a given id, and stops one. Starting goes in a fixed
 * order: the question about running ones, the check that the session is still the same, the search
 * for the chronometer, its creation if none is found, and the start itself. A cancelled question
 * or a failed step ends it there, and its result goes back to the caller.
 */
import { showAlert } from '@/components/ui/overlays/showAlert';
import { watchSession } from '@/core/sessionScope';
import { type Id, sameId } from '@/core/utils/sameId';
import { t } from '@/i18n';
import { CANCELLED, type ServerAction } from '@/service/callServer';
import { addTime, getTimeByTypeEntity, runTime } from './actions';
import type { Measured } from './records';
import { generateTimeName, type TimedPost } from './TimesUtils';
import { runningTimeOf, runningTimes } from './timesSlice';

type Target = { idCronometro: Id } | { idTarea: Id } | TimedPost;

type Options = {
  /** The question is only about the running ones among these. */
  among?: readonly Id[];
  /** Runs once the person has not cancelled, before anything is sent. */
  onAgreed?: () => void;
};

/** Gives `stopOthers`, or nothing when the person cancels. */
async function askAboutRunning(num: number) {
  const question =
    num === 1
      ? t('MSG_tienes_un_cronometro_activo_en_este_momento_que_deseas_hacer_con_el_PREGUNTA')
      : t('TEMPLATE_cronometros_activos_detener_PREGUNTA', { num }).replaceAll('<br>', ' \n ');
  // The answer is the position of the pressed button, so the order counts: 0 keeps the others, 1
  // stops them, 2 gives undefined.
  const pressed = await showAlert(
    t('MSG_atencion'),
    question,
    [
      { text: t('MSG_mantenerlos_activos') },
      { text: t('MSG_detenerlos__cronometros') },
      { text: t('MSG_cancelar'), style: 'cancel' },
    ],
    { cancelable: false },
  );
  return pressed === 0 || pressed === 1 ? pressed : undefined;
}

/**
 * Goes from cheap to costly: a running one in the store needs no request, and only when the server
 * finds none is one created, so that a target does not gain a second.
 */
const findOrCreate =
  (target: Target): ServerAction<Id | undefined> =>
  async (dispatch, getState) => {
    if ('idCronometro' in target) return { ok: true, data: target.idCronometro };
    const isPost = 'activity' in target;
    const measured: Measured = isPost
      ? { idActividad: target.activity.idActividad, idComentario: target.comment?.idComentario }
      : { idTarea: target.idTarea };
    const running = runningTimeOf(getState(), measured);
    if (running) return { ok: true, data: running.idCronometro };
    const found = await dispatch(getTimeByTypeEntity(measured));
    if (!found.ok) return found;
    if (found.data) return { ok: true, data: found.data.idCronometro };
    return dispatch(addTime({ ...measured, ...(isPost && { nombre: generateTimeName(target) }) }));
  };

/** Asks what to do with the chronometers that run, then starts that of the target, which is created if need be. */
export const startMeasuring =
  (target: Target, { among, onAgreed }: Options = {}): ServerAction =>
  async (dispatch, getState) => {
    // Taken before the question, which may stay open while the session ends.
    const sameSession = watchSession();
    const running = runningTimes(getState()).filter(
      ({ idCronometro }) => !among || among.some((id) => sameId(id, idCronometro)),
    );
    const stopOthers = running.length ? await askAboutRunning(running.length) : undefined;
    // Undefined also stands for no question asked, hence the test of the length; 0 is an answer
    // and must not count as cancelling.
    if ((running.length && stopOthers === undefined) || !sameSession()) return CANCELLED;
    onAgreed?.();

    const found = await dispatch(findOrCreate(target));
    if (!found.ok) return found;
    if (found.data !== undefined) return dispatch(runTime({ idCronometro: found.data, start: true, stopOthers }));
    // Success without an id leaves nothing to start, so it is reported and returned as a failure.
    const failure = { kind: 'fault', text: 'The new chronometer came without its id' } as const;
    dispatch({ type: 'SAVE_FAILED', data: failure });
    return { ok: false, failure };
  };

export const stopMeasuring = ({ idCronometro }: { idCronometro: Id }) => runTime({ idCronometro, stop: true });
