import { defineSlice } from '@/core/store/defineSlice';
import type { ActionType } from '@/core/store/store';
import type { CertificateRecord } from './records';

export interface CertificatesState {
  /** Null until they have been read. */
  certificates: CertificateRecord[] | null;
}

const initial: CertificatesState = { certificates: null };

export const certificatesSlice = defineSlice(initial, 'CERTIFICATES_RESET', {
  CERTIFICATES_GET_CERTIFICATES: (_, { certificates }: { certificates: CertificateRecord[] }) => ({ certificates }),
  CERTIFICATES_DELETE_CERTIFICATE: ({ certificates }, { idCertificado }: { idCertificado: number }) => ({
    certificates: certificates?.filter((certificate) => certificate.idCertificado !== idCertificado) ?? null,
  }),
});

export const CERTIFICATE_CHANGES: ActionType[] = ['CERTIFICATES_DELETE_CERTIFICATE'];
