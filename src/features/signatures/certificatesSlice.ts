import { defineSlice } from '@/core/store/defineSlice';

export interface CertificatesState {
  certificates: unknown[] | null;
}

const initial: CertificatesState = { certificates: null };

export const certificatesSlice = defineSlice(initial, 'CERTIFICATES_RESET', {});
