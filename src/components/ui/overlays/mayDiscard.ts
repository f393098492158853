import { t } from '@/i18n';
import { confirm } from './confirm';

/** Asked before a form drops what was typed. */
export const mayDiscard = (signal?: AbortSignal) =>
  confirm(t('MSG_hay_cambios_sin_guardar'), t('MVL_desea_descartar_los_cambios_PREGUNTA'), {
    acceptText: t('MSG_descartar'),
    cancelText: t('MVL_seguir_editando'),
    destructive: true,
    signal,
  });
