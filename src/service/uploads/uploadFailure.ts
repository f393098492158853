import { t } from '@/i18n';
import { ServiceFailure } from '../ServiceFailure';
import type { UploadAnswer } from './records';

/** True when the server took the file: an answer alone does not mean that. */
export const isAccepted = ({ status, responseCode }: UploadAnswer) => status !== 'ERROR' && responseCode < 300;

export function uploadFailure({ responseCode: status, config, error, errorCodeQel }: UploadAnswer) {
  const text =
    status < 300 ? t('MSG_se_ha_producido_un_error_subiendo_archivo') : `Request failed with status code ${status}`;
  return new ServiceFailure(text, { response: { status, data: { error, errorCodeQel } }, config });
}
