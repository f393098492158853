import { explainFailure } from '@/components/ui/overlays/failures';
import { showAlert } from '@/components/ui/overlays/showAlert';
import type { Thunk } from '@/core/store/store';
import { forgetIfGone } from '@/features/activities/actions/reads';
import type { FileRecord } from '@/features/files/records';
import { t } from '@/i18n';
import type { Outcome } from '@/service/callServer';
import type { Failure } from '@/service/ServiceFailure';

const WRONG_PASSWORD = 'PKCS#12 MAC could not be verified. Invalid password?';

export function explainSigningFailure(failure: Failure) {
  // The server may have signed all the same, and a second signature cannot be taken back.
  if (failure.kind === 'noAnswer') return t('MVL_no_se_sabe_si_se_ha_firmado_DESC');
  if (failure.text.includes(WRONG_PASSWORD))
    return t('MSG_no_se_pudo_verificar_el_certificado_contrasena_invalida_PREGUNTA');
  return explainFailure(failure);
}

export function tellNotSent(failure: Failure) {
  if (failure.kind !== 'cancelled')
    void showAlert(
      t('MSG_atencion'),
      `${t('MSG_error_enviar_documentos_a_firmar')}\n${explainSigningFailure(failure)}`,
    );
}

type Stack = { isFocused(): boolean; pop(count: number): void };

/**
 * Tells how the answer to a document ended. After a success the screen goes, with the list of files below it; and
 * with them the activity, if the signature has taken it where this person can't read it.
 */
export const tellOutcome =
  (
    outcome: Outcome | undefined,
    navigation: Stack,
    { idActividad }: Pick<FileRecord, 'idActividad'>,
    titles: { done: string; failed: string },
  ): Thunk<Promise<void>> =>
  async (dispatch) => {
    if (!outcome) return;
    if (!outcome.ok) {
      if (outcome.failure.kind !== 'cancelled') await showAlert(titles.failed, explainSigningFailure(outcome.failure));
      return;
    }
    await showAlert(titles.done, undefined, undefined, { cancelable: false });
    if (navigation.isFocused()) navigation.pop(2);
    if (idActividad) await dispatch(forgetIfGone(idActividad));
  };
