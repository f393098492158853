import { isInvalidTokenError } from '../utils/isInvalidTokenError';

/** The case of a slice's error type. An expired session is no failure of the feature's. */
export const keepError = (_: unknown, text: string) => ({ error: isInvalidTokenError({ text }) ? null : text });
