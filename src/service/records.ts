/** The web-service host when absent, the file host for "files", the web app for "WWW". */
export type HostType = 'files' | 'WWW';

export type Params = Record<string, unknown>;

export type ServiceRequest = {
  method: string;
  data?: Params;
  type?: HostType;
  header?: Record<string, string>;
  ignoreGetLocation?: boolean;
};

export type ServiceResponseRecord<Data = unknown> = {
  status?: string;
  funcName?: string;
  error?: string | Record<string, unknown> | null;
  errorCodeQel?: string;
  data?: Data;
  version?: number;
  compressed?: boolean;
  time?: { requestDate?: string; responseDate?: string; duration?: number };
  droplet?: string;
};

/** A request as it was sent, its body as JSON text. */
export type SentRequest = { url?: string; data: string };

export type ServiceAnswer = {
  status: number;
  /** A `ServiceResponseRecord`, except from the web app, which answers with bare values. */
  data: unknown;
  config: SentRequest;
  request: { responseURL: string };
  responseTime: number;
};

/** Anything else comes from something on the way, such as a proxy: the server has said nothing. */
export const isResponseRecord = (body: unknown) => ['OK', 'ERROR'].includes(asResponseRecord(body).status ?? '');

export function asResponseRecord(body: unknown): ServiceResponseRecord {
  return body && typeof body === 'object' ? body : {};
}
