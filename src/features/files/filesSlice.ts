import { defineSlice } from '@/core/store/defineSlice';

/** What the server is doing with a file that it has received. */
export type UploadStage = 'virusscan' | 'uploaded' | 'preview' | 'encrypt';

/** Follows the upload that was started last. */
export interface FilesState {
  callId: number | null;
  type: UploadStage | null;
}

const initial: FilesState = { callId: null, type: null };

const reaches = (type: UploadStage) => () => ({ type });

export const filesSlice = defineSlice(initial, 'FILES_RESET', {
  FILES_UPLOAD_SET_ID_CALL: (_, { callId }: { callId: number }) => ({ callId, type: null }),
  FILES_UPLOAD_VIRUS_SCAN_SUCCESS: reaches('virusscan'),
  FILES_UPLOAD_FILE_UPLOADED_SUCCESS: reaches('uploaded'),
  FILES_UPLOAD_PREVIEW_SUCCESS: reaches('preview'),
  FILES_UPLOAD_ENCRYPT_SUCCESS: reaches('encrypt'),
});
