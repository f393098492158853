/*
 * Adds the parameters of the signature screens to the app's shared navigation types. The types
 * alone are declared; nothing runs here.
 */
import type { ActivityRecord } from '@/features/activities/records';
import type { FileRecord } from '@/features/files/records';
import type { NetRecord } from '@/features/nets/records';
import type { CertificateRecord, SignatureText, SignatureWay, Signer } from './records';
import type { Marker } from './SignaturesUtils';

type OfFile = { file: FileRecord };
type WithImage = OfFile & { signatureImage: string };

/**
 * Merges with the interface of that module instead of replacing it, so the names must not clash
 * with differently typed ones declared elsewhere.
 */
declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** The nets in the order in which they sign. */
    requestSignature: OfFile & { nets: readonly NetRecord[] };
    signFile: OfFile & { type: SignatureWay; activity?: ActivityRecord };
    /**
     * `type` decides what comes along: checking for 'certificado' gives access to `certificate`,
     * and 'grafometrica' to `signer`. A rejection has no place here.
     */
    signatureSelector: OfFile & { text: SignatureText } & (
        | { type: 'certificado'; certificate: CertificateRecord }
        | { type: 'grafometrica'; signer: Signer }
      );
    autofirmaSelectImageSignature: OfFile;
    autofirmaSignatureImagePosition: WithImage;
    /** `signPage` 0 stands for all pages. */
    autofirmaSign: WithImage & { marker: Marker; signPage: number };
    infoCertificate: { certificate: CertificateRecord };
  }
}
