import type { ServiceFailure } from '../ServiceFailure';

const SECRET_NAME = /pass|contrase|token|key|clave|session|sesion|secret|authorization|^idB64$|^_formatParams$/i;

const PERSONAL_NAME = /^pdf$|base64|imagenFirma|telefono/i;

const isRecord = (value: unknown): value is Record<string, unknown> => !!value && typeof value === 'object';

/** Some refusals quote the token that they refuse, and the addresses of pictures and files hold it. */
export const withoutToken = (text = '', token?: string | null) => (token ? text.replaceAll(token, '…') : text);

/** Some parameters are JSON texts, with secrets of their own. */
function rewriteJson(text: string, replacer: (name: string, value: unknown) => unknown) {
  try {
    return JSON.stringify(JSON.parse(text), replacer);
  } catch {
    return text;
  }
}

/** The body of a failed call as the report may tell it: nothing that opens an account or a net, no signed paper. */
export function reportedParams(originalError: unknown, ws = ''): string {
  try {
    const body: unknown = JSON.parse((originalError as ServiceFailure).config?.data ?? '');
    const isWrapped = isRecord(body) && ('methodToGetFormatParams' in body || '_formatParams' in body);
    const isSecret = (name: unknown) =>
      typeof name === 'string' &&
      (SECRET_NAME.test(name) ||
        PERSONAL_NAME.test(name) ||
        (name === 'data' && isWrapped) ||
        (name === 'descripcion' && ws.startsWith('redes_')));
    return JSON.stringify(body, function tell(name, value): unknown {
      if (isSecret(name)) return undefined;
      if (typeof value === 'string' && /^\s*[[{]/.test(value)) return rewriteJson(value, tell);
      // An upload's body is a list of named parts.
      return Array.isArray(value) ? value.filter((part) => !(isRecord(part) && isSecret(part.name))) : value;
    });
  } catch {
    return 'no params';
  }
}
