import { isIOS } from '@/platform/os';
import { type CallOptions, runCall, type ServerAction } from '../callServer';
import { cancelPendingRequestById } from '../pendingRequests';
import { CANCELLED_BY_USER, ServiceFailure } from '../ServiceFailure';
import type { UploadAnswer, UploadRequest } from './records';
import { requestFile } from './requestFile';
import { cancelBackgroundUpload, requestFileBackgroundUpload } from './requestFileBackgroundUpload';
import { isAccepted, uploadFailure } from './uploadFailure';

type UploadOptions<Result, Data> = Omit<CallOptions<Result, Data>, 'pick'> &
  Pick<UploadRequest, 'getProgress' | 'type'> & {
    /** Finds the result in the answer's `data`. An answer without it is a failure. */
    pick?: (data: Data) => Result | null | undefined;
    /** For attachments that `isBigFile` picks out. */
    inBackground?: boolean;
  };

export const isBigFile = (bytes: number) => bytes > (isIOS ? 5 : 10) * 1048576;

const inTheBackground = (upload: UploadRequest) =>
  new Promise<UploadAnswer>((resolve, reject) => {
    requestFileBackgroundUpload(upload, () => reject(new ServiceFailure(CANCELLED_BY_USER))).then(resolve, reject);
  });

/** `saveOnServer` for a form with a file. Give a `transactionID` among the fields to be able to `cancelUpload`. */
export function uploadToServer<Result = unknown, Data = Result>(
  method: string,
  fields: UploadRequest['data'],
  { getProgress, type, inBackground, pick, ...options }: UploadOptions<Result, Data> = {},
): ServerAction<Result> {
  const send = async () => {
    const answer = await (inBackground ? inTheBackground : requestFile)({ method, data: fields, getProgress, type });
    const { data } = answer.data;
    const result = isAccepted(answer) && data != null ? (pick ? pick(data as Data) : data) : undefined;
    if (result == null) throw uploadFailure(answer);
    return result as Result;
  };
  return runCall<Result>(method, fields, send, { isWrite: true, tellsEveryFailure: true, ...options });
}

/** Stops an upload on either path; its action settles as cancelled. */
export function cancelUpload(transactionID: string) {
  cancelBackgroundUpload(transactionID);
  cancelPendingRequestById(transactionID);
}
