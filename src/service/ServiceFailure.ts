import { asResponseRecord, type SentRequest } from './records';

export const NETWORK_ERROR = 'Network Error';
export const TIMED_OUT = 'Función cancelada por timeout';
export const CANCELLED_BY_USER = 'User cancelled upload';

type Details = {
  response?: { status: number; data: unknown };
  config?: SentRequest;
  neverLeft?: boolean;
  mayBeDone?: boolean;
  brokeAfter?: number;
};

/** What a call rejects with. It has a `response` when the server answered, and no `config` when it was cancelled. */
export class ServiceFailure extends Error {
  response: Details['response'];
  config: Details['config'];
  neverLeft: Details['neverLeft'];
  mayBeDone: Details['mayBeDone'];
  brokeAfter: Details['brokeAfter'];

  constructor(message: string, { response, config, neverLeft, mayBeDone, brokeAfter }: Details = {}) {
    super(message);
    this.response = response;
    this.config = config;
    this.neverLeft = neverLeft;
    this.mayBeDone = mayBeDone;
    this.brokeAfter = brokeAfter;
  }
}

export type Failure = {
  /**
   * - `refused`: the server said no; asking again changes nothing.
   * - `noAnswer`: offline, timed out or a server that is down; the work may or may not have been done.
   * - `cancelled`: nobody wants the answer any more; there is nothing to tell.
   * - `fault`: the app itself stumbled, for example over an answer's shape. It has no text for people.
   */
  kind: 'refused' | 'noAnswer' | 'cancelled' | 'fault';
  text: string;
  status?: number;
  errorCodeQel?: string;
  /** Without an answer: the call itself was never sent. */
  neverLeft?: boolean;
  /** Without an answer, to a write whose `lookUp` got none either. */
  mayBeDone?: boolean;
  /** When the connection broke: for how many milliseconds the call had been out. */
  brokeAfter?: number;
};

function serverText(body: unknown): string {
  const { error } = asResponseRecord(body);
  if (!error || typeof error === 'string') return error ?? '';
  // A refused mail account comes with a text for each of its two servers.
  if (error.imap || error.smtp) return [error.imap, error.smtp].filter(Boolean).join('\n');
  const text = error.message ?? error.error;
  return typeof text === 'string' ? text : JSON.stringify(error);
}

/** A text as it is, else what the server said, else the error's own message; empty when there is none. */
export function failureText(error: unknown): string {
  if (typeof error === 'string') return error;
  const { response, message, text } = (error ?? {}) as Partial<ServiceFailure & Failure>;
  return serverText(response?.data) || message || text || '';
}

export function describeFailure(error: unknown): Failure {
  const text = failureText(error);
  if (text === CANCELLED_BY_USER) return { kind: 'cancelled', text };
  if (!(error instanceof ServiceFailure)) return { kind: 'fault', text: '' };
  const { response, neverLeft, mayBeDone, brokeAfter } = error;
  if (!response) return { kind: 'noAnswer', text, neverLeft, mayBeDone, brokeAfter };
  const { status, data } = response;
  const kind = status >= 500 && !serverText(data) ? 'noAnswer' : 'refused';
  return { kind, text, status, errorCodeQel: asResponseRecord(data).errorCodeQel, neverLeft };
}
