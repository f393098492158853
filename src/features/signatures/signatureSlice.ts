import { defineSlice } from '@/core/store/defineSlice';

export interface SignatureState {
  idActivitySigning: number | null;
  idActivityGraphometricSigning: number | null;
  idActivityRejecting: number | null;
  signatureImage: string | null;
}

const initial: SignatureState = {
  idActivitySigning: null,
  idActivityGraphometricSigning: null,
  idActivityRejecting: null,
  signatureImage: null,
};

export const signatureSlice = defineSlice(initial, 'SIGNATURE_RESET', {});
