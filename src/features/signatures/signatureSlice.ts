import { type Cases, defineSlice, typesOf } from '@/core/store/defineSlice';

/**
 * The server deletes an activity from a signature inbox once its document is answered. The three marks name the one
 * that this phone answers, so that it is not taken from under the screens that still show it.
 */
export interface SignatureState {
  idActivitySigning: number | null;
  idActivityGraphometricSigning: number | null;
  idActivityRejecting: number | null;
  /** A data address. */
  signatureImage: string | null;
}

const initial: SignatureState = {
  idActivitySigning: null,
  idActivityGraphometricSigning: null,
  idActivityRejecting: null,
  signatureImage: null,
};

export type Mark = { idActividad: number | null };

const setImage = (_: SignatureState, { firmaBase64 }: { firmaBase64: string | null }) => ({
  signatureImage: firmaBase64,
});

const imageChanges = {
  SIGNATURE_ADD_SIGNATURE_IMAGE: setImage,
} satisfies Cases<typeof initial>;

export const signatureSlice = defineSlice(initial, 'SIGNATURE_RESET', {
  ...imageChanges,
  SIGNATURE_SIGN_DOCUMENT_IS_SIGNING: (_, { idActividad }: Mark) => ({ idActivitySigning: idActividad }),
  SIGNATURE_SIGN_GRAPHOMETRIC_DOCUMENT_IS_SIGNING: (_, { idActividad }: Mark) => ({
    idActivityGraphometricSigning: idActividad,
  }),
  SIGNATURE_REJECT_DOCUMENT_TO_SIGN_IS_REJECTING: (_, { idActividad }: Mark) => ({ idActivityRejecting: idActividad }),
  SIGNATURE_GET_SIGNATURE_IMAGE: setImage,
});

export const IMAGE_CHANGES = typesOf(imageChanges);
