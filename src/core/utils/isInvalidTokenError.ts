const INVALID_TOKEN = 'TOKEN inválido';

/** Whether a failure, or just its text, says that the server no longer accepts the session. The text decides. */
export function isInvalidTokenError(failure: string | { text?: unknown; error?: unknown } | undefined): boolean {
  const { text, error } = failure && typeof failure === 'object' ? failure : { text: failure, error: undefined };
  if (text && typeof text === 'string') return text.startsWith(INVALID_TOKEN);
  const inner = error && typeof error === 'object' && 'error' in error ? error.error : undefined;
  return typeof inner === 'string' && inner.startsWith(INVALID_TOKEN);
}
