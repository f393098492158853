import { filesHost, serviceHost } from '@/core/hosts';
import { getUserAgent, getUserCredentialsToRequest } from '@/core/LocalStore';
import { type Part, postMultipart } from '@/platform/transfers/multipart';
import { asResponseRecord, type Params } from '../records';
import { failureText, ServiceFailure } from '../ServiceFailure';
import { mimeTypeOf } from './mimeTypes';
import type { FileToUpload, UploadAnswer, UploadRequest } from './records';

const FILE_FIELDS = ['file', 'icsFile'];
const SECRET_PARTS = ['SESSION_ID', 'TOKEN'];

function toPart([name, value]: [string, unknown]): Part {
  if (!FILE_FIELDS.includes(name)) return { name, data: String(value) };
  const { uri, fileName } = value as FileToUpload;
  return { name, filename: fileName, type: mimeTypeOf(fileName), data: uri };
}

async function credentialFields(data: Params): Promise<[string, unknown][]> {
  const credentials = await getUserCredentialsToRequest();
  if (!credentials) return [];
  const { SESSION_ID = '', TOKEN = '', idPersona = '', idEntornoPersona } = credentials;
  const environment = data.idEntorno ? {} : { idEntorno: idEntornoPersona ?? '' };
  return Object.entries({ SESSION_ID, TOKEN, idPersona, ...environment });
}

/** Undefined when the text is no JSON. */
export function parseBody(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

/** Posts the session's credentials and then the fields. Resolves with whatever the server answers. */
export async function postUpload(
  { method, data, type, getProgress }: UploadRequest,
  fields: [string, unknown][],
  signal: AbortSignal,
): Promise<UploadAnswer> {
  const url = `${type === 'ws' ? serviceHost() : filesHost()}/${method}`;
  const parts = [...(await credentialFields(data)), ...fields].map(toPart);
  const config = { url, data: JSON.stringify(parts.filter(({ name }) => !SECRET_PARTS.includes(name))) };
  const headers = {
    Accept: 'application/json',
    'Content-Type': 'multipart/form-data',
    'User-Agent': await getUserAgent(),
    Connection: 'keep-alive',
  };
  const onProgress = (fraction: number) => getProgress?.(Math.round(fraction * 100) / 100);

  const { status, body } = await postMultipart({ url, headers, parts, onProgress, signal }).catch((failure) => {
    throw new ServiceFailure(failureText(failure), { config });
  });
  getProgress?.(1);
  const record = asResponseRecord(parseBody(body));
  return { ...record, data: { data: record.data }, responseCode: status, responseBody: body, config };
}
