import type { Params, SentRequest, ServiceResponseRecord } from '../records';

/** `uri` is what a picker gave, or a path of `@/platform/files`. */
export type FileToUpload = { uri: string; fileName: string };

export type UploadRequest = {
  method: string;
  /** The form's fields, in order. */
  data: Params & { file?: FileToUpload; icsFile?: FileToUpload; transactionID?: string };
  /** From 0 to 1, in hundredths. */
  getProgress?: (fraction: number) => void;
  /** The web-service host instead of the file host. */
  type?: 'ws';
};

/** The answer's body, with the result where a `ServiceAnswer` has it: in the `data` of `data`. */
export type UploadAnswer = Omit<ServiceResponseRecord, 'data'> & {
  data: { data: unknown };
  responseCode: number;
  responseBody: string;
  config: SentRequest;
};
