import { generateTransactionID, trackRequest } from '../pendingRequests';
import { ServiceFailure } from '../ServiceFailure';
import { parseBody, postUpload } from './postUpload';
import type { UploadAnswer, UploadRequest } from './records';
import { uploadFailure } from './uploadFailure';

/**
 * Uploads while the app runs. `cancelPendingRequestById` stops it; a transaction id that the caller did not give is
 * written into its data for that.
 */
export async function requestFile(upload: UploadRequest): Promise<UploadAnswer> {
  const fields = Object.entries(upload.data).filter(([, value]) => value);
  if (!upload.data.transactionID) {
    upload.data.transactionID = generateTransactionID();
    fields.push(['transactionID', upload.data.transactionID]);
  }

  const aborter = new AbortController();
  let cancellation: ServiceFailure | undefined;
  const untrack = trackRequest(upload.data.transactionID, (reason) => {
    cancellation = new ServiceFailure(reason);
    aborter.abort();
  });
  try {
    const answer = await postUpload(upload, fields, aborter.signal);
    if (parseBody(answer.responseBody) === undefined) throw uploadFailure(answer);
    return answer;
  } catch (failure) {
    throw cancellation ?? failure;
  } finally {
    untrack();
  }
}
