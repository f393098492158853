import { isInvalidTokenError } from '@/core/utils/isInvalidTokenError';
import { t } from '@/i18n';
import { canShowError, canShowErrorInToast } from '@/service/errors/errorTexts';
import type { Failure } from '@/service/ServiceFailure';
import { showAlert } from './showAlert';
import { showToast } from './showToast';

export const noAnswerText = () => `${t('MVL_error_de_red')}. ${t('MSG_compruebe_su_conexion_a_internet')}`;

export function explainFailure({ kind, text, status, mayBeDone }: Failure): string {
  if (mayBeDone) return t('MVL_puede_que_ya_este_hecho');
  if (kind === 'noAnswer' && !status) return noAnswerText();
  return kind === 'refused' && canShowError(text) ? text : t('MSG_se_ha_producido_un_error');
}

/** For a screen with words of its own: they only hold when it is known that nothing was done. */
export const unlessMayBeDone = (failure: Failure, text: string) => (failure.mayBeDone ? explainFailure(failure) : text);

/** For a `quiet` call whose failure, left in silence, would lock the person out without their knowing why. */
export function tellFailure(failure: Failure) {
  if (failure.kind !== 'cancelled') void showAlert(t('MSG_atencion'), explainFailure(failure));
}

/** The common error path keeps quiet about technical failures, but nobody must believe that a change held. */
export function tellUntoldFailure(failure: Failure) {
  const told = (canShowError(failure.text) && canShowErrorInToast(failure.text)) || isInvalidTokenError(failure);
  if (!told && failure.kind !== 'cancelled') showToast(explainFailure(failure));
}
