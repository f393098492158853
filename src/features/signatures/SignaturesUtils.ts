import { AppColors } from '@/components/ui/theme';
import type { SignatureState } from '@/features/files/records';

const COLORS: Partial<Record<SignatureState, string>> = {
  FIRMADO: AppColors.signed,
  RECHAZADO: AppColors.signatureRejected,
  ENVIADO: AppColors.waitingToSign,
};

export const getColorIconSignature = (estado?: SignatureState) => estado && COLORS[estado];
