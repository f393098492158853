/*
 * Keeps the certificates in the store, where one action puts in a whole list and another takes a
 * single entry out by its id.
 */
import { type Cases, defineSlice, typesOf } from '@/core/store/defineSlice';
import type { CertificateRecord } from './records';

export interface CertificatesState {
  /** Null until they have been read. */
  certificates: CertificateRecord[] | null;
}

const initial: CertificatesState = { certificates: null };

const certificateChanges = {
  // Before the list is read the optional call gives undefined, and `?? null` keeps the state at
  // null instead of an empty list.
  CERTIFICATES_DELETE_CERTIFICATE: ({ certificates }, { idCertificado }: { idCertificado: number }) => ({
    certificates: certificates?.filter((certificate) => certificate.idCertificado !== idCertificado) ?? null,
  }),
} satisfies Cases<typeof initial>;

export const certificatesSlice = defineSlice(initial, 'CERTIFICATES_RESET', {
  ...certificateChanges,
  CERTIFICATES_GET_CERTIFICATES: (_, { certificates }: { certificates: CertificateRecord[] }) => ({ certificates }),
});

export const CERTIFICATE_CHANGES = typesOf(certificateChanges);
