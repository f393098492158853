/*
 * Turns the `estado` of a signature into an icon colour and a translated text, both from one
 * table.
 */
import { AppColors } from '@/components/ui/theme';
import { type TextKey, t } from '@/i18n';

const STATES: Record<string, { color: string; text: TextKey }> = {
  FIRMADO: { color: AppColors.signed, text: 'MSG_documento_firmado' },
  RECHAZADO: { color: AppColors.signatureRejected, text: 'MSG_firma_rechazada_FIRMA_DIGITAL' },
  ENVIADO: { color: AppColors.waitingToSign, text: 'MSG_esperando_firma_FIRMA_DIGITAL' },
};

type Signature = { estado?: string } | undefined;

/**
 * Without a signature, or with an `estado` that the table lacks, this and the text are undefined.
 */
export const getColorIconSignature = (firma: Signature) => STATES[firma?.estado ?? '']?.color;

export function getTextSignature(firma: Signature) {
  const key = STATES[firma?.estado ?? '']?.text;
  return key && t(key);
}
