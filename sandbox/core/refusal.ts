export type RefusalOptions = {
  /** Becomes `errorCodeQel`. */
  code?: string;
  /** The file host tells some refusals with 200. */
  http?: number;
  /** Sent as `error` in place of the text: a few refusals are records. */
  error?: object;
};

export class Refusal extends Error {
  readonly code: string;
  readonly http: number;
  readonly error: object | string;

  constructor(text: string, { code = '0', http = 400, error }: RefusalOptions = {}) {
    super(text);
    this.code = code;
    this.http = http;
    this.error = error ?? text;
  }
}

/** Ends the call with an answer of status "ERROR". */
export function refuse(text: string, options?: RefusalOptions): never {
  throw new Refusal(text, options);
}

export function demand(right: unknown): asserts right {
  if (!right) refuse('No tiene permisos para realizar esta acción', { http: 403 });
}
