/*
 * Sends files to the server, or has it copy one it already holds, and gives every path the same
 * result: an UploadedFileRecord. uploadFile and uploadCertificate share the helper upload and
 * differ in the method called and in how they pick the record from the answer. copyFile transfers
 * nothing from the device and checks its answer itself. canUploadFile is a separate question, to
 * be asked before a transfer.
 */
import { replaceStrangeTilde } from '@/core/utils/addresses';
import type { Id } from '@/core/utils/sameId';
import { callServer, type ServerAction } from '@/service/callServer';
import { hasReason } from '@/service/errors/errorTexts';
import type { FileToUpload } from '@/service/uploads/records';
import { uploadToServer } from '@/service/uploads/uploadToServer';
import type { TypeFile } from '../FilesUtils';
import { filesSlice } from '../filesSlice';
import type { UploadedFileRecord } from '../records';

type NetGroup = { idRed?: number; idGrupo?: number };

export type UploadDestination = NetGroup & { tipoFichero: TypeFile; idEntornoDestino?: number };

type UploadCheck = NetGroup & { fileSize: number; totalSize: number; nombreFichero: string; idEntorno?: number };

/**
 * The file, isBigFile and getProgress steer the transfer within the app; the remaining fields, the
 * destination's included, are sent along as they are.
 */
type Transfer = {
  file: FileToUpload;
  /** The server repeats it when it pushes the stages of this upload. */
  idLlamada: number;
  transactionID: string;
  isBigFile?: boolean;
  getProgress?: (fraction: number) => void;
};

/**
 * Every level is optional, so a pick has to cope with an answer that lacks the file.
 */
type Answer = { files?: { file?: UploadedFileRecord }; uploadFileData?: { uploadFilePath?: string } };

// The queue tells every failure in an alert, a refusal with its reason, so these actions toast none.

export const canUploadFile = (params: UploadCheck) =>
  callServer('ficheros_canUploadFile', params, { type: 'files', quiet: hasReason });

const upload =
  <Data>(
    method: string,
    { file, isBigFile, getProgress, ...fields }: Transfer,
    pick: (data: Data) => UploadedFileRecord | undefined,
  ): ServerAction<UploadedFileRecord> =>
  (dispatch) => {
    // Recorded before the transfer starts, so that the store already knows the call when the first
    // pushed stage arrives.
    dispatch(filesSlice.actions.FILES_UPLOAD_SET_ID_CALL({ callId: fields.idLlamada }));
    return dispatch(
      uploadToServer(
        method,
        { file: { uri: file.uri, fileName: replaceStrangeTilde(file.fileName) }, ...fields },
        { pick, getProgress, inBackground: isBigFile, analytics: true, quiet: hasReason, tellsEveryFailure: false },
      ),
    );
  };

/**
 * The path comes from a sibling of the file's record and is merged into it. Without a record the
 * pick gives undefined, not an object holding a path alone.
 */
export const uploadFile = (transfer: Transfer & UploadDestination) =>
  upload(
    'ficheros_uploadFile',
    transfer,
    ({ files, uploadFileData }: Answer) =>
      files?.file && { ...files.file, uploadFilePath: uploadFileData?.uploadFilePath },
  );

/** The certificate's id takes the place of a stored name. */
export const uploadCertificate = (transfer: Transfer) =>
  upload('ficheros_uploadCertificado', transfer, ({ certificado }: { certificado?: { idCertificado?: Id } }) => ({
    serverFileName: String(certificado?.idCertificado ?? ''),
    originalFileName: transfer.file.fileName,
  }));

/** Has the server copy a stored file, as if it had just been uploaded. */
export const copyFile =
  ({ tipoFichero, ...params }: UploadDestination & { idFichero: Id }): ServerAction<UploadedFileRecord> =>
  async (dispatch) => {
    // The destination's kind goes out under another name, tipoFicheroDestino; the other fields
    // keep theirs.
    const outcome = await dispatch(
      callServer<Answer | undefined>(
        'ficheros_copiar',
        { ...params, tipoFicheroDestino: tipoFichero },
        { type: 'files', analytics: true, quiet: hasReason },
      ),
    );
    if (!outcome.ok) return outcome;
    const copy = outcome.data?.files?.file;
    // A successful answer that carries no file is turned into a fault, so an ok outcome always has
    // a record for the caller to use.
    return copy ? { ok: true, data: copy } : { ok: false, failure: { kind: 'fault', text: '' } };
  };
