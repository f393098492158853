import { t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import { showToast } from './showToast';

/** Reads a list again after a write. Were a failure left untold, the old list would invite the same write again. */
export const showSaved =
  (read: ServerAction): ServerAction =>
  async (dispatch) => {
    const outcome = await dispatch(read);
    if (!outcome.ok && outcome.failure.kind !== 'cancelled') showToast(t('MVL_guardado_sin_actualizar'), 4000);
    return outcome;
  };
