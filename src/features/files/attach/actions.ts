/*
 * Holds the server calls for checking and uploading a file. Both use the same test to keep
 * refusals with a presentable reason quiet, because the uploader reports them itself.
 */
import { callServer, type ServerAction } from '@/service/callServer';
import { canShowError } from '@/service/errors/errorTexts';
import type { Failure } from '@/service/ServiceFailure';
import type { FileToUpload } from '@/service/uploads/records';
import { uploadToServer } from '@/service/uploads/uploadToServer';
import type { TypeFile } from '../FilesUtils';
import { filesSlice } from '../filesSlice';
import type { UploadedFileRecord } from '../records';

type NetGroup = { idRed?: number; idGrupo?: number };

export type UploadDestination = NetGroup & { tipoFichero: TypeFile; idEntornoDestino?: number };

type UploadCheck = NetGroup & { fileSize: number; totalSize: number; nombreFichero: string; idEntorno?: number };

type Upload = UploadDestination & {
  file: FileToUpload & { idImage?: string };
  /** The server repeats it when it pushes the stages of this upload. */
  idLlamada: number;
  transactionID: string;
  isBigFile?: boolean;
  getProgress?: (fraction: number) => void;
};

/** The uploader tells every failure in an alert, such a refusal with its reason, so these actions toast none. */
export const hasReason = ({ kind, text }: Failure) => kind === 'refused' && canShowError(text);

export const canUploadFile = (params: UploadCheck) =>
  callServer('ficheros_canUploadFile', params, { type: 'files', quiet: hasReason });

/**
 * idImage is taken off the file before sending, so it does not go out with it, and is put back on
 * the record that returns. This lets the caller match the answer to its picture.
 */
export const uploadFile =
  ({ file: { idImage, ...file }, isBigFile, getProgress, ...fields }: Upload): ServerAction<UploadedFileRecord> =>
  (dispatch) => {
    // Set before the upload starts, so the store already knows the id when the first pushed stage
    // arrives.
    dispatch(filesSlice.actions.FILES_UPLOAD_SET_ID_CALL({ callId: fields.idLlamada }));
    // Gives undefined when the answer holds no file, instead of a record with nothing but idImage.
    const pick = ({ files }: { files?: { file?: UploadedFileRecord } }) => files?.file && { ...files.file, idImage };
    return dispatch(
      uploadToServer(
        'ficheros_uploadFile',
        { file, ...fields },
        { pick, getProgress, inBackground: isBigFile, analytics: true, quiet: hasReason, tellsEveryFailure: false },
      ),
    );
  };
