import { AppConfig } from '@/core/AppConfig';
import { filesHost, serviceHost, webHost } from '@/core/hosts';
import { getUserAgent, getUserCredentialsToRequest } from '@/core/LocalStore';
import { utf8ToBase64 } from '@/core/utils/base64';
import { isLoggedAccount, setResponseRequestLog } from './log/requestLog';
import { generateTransactionID, trackRequest } from './pendingRequests';
import { positionParams } from './position';
import { postJson } from './postJson';
import { asResponseRecord, type Params, type ServiceAnswer, type ServiceRequest } from './records';
import { describeFailure, ServiceFailure, TIMED_OUT } from './ServiceFailure';

const TIME_OUT_MS = 60_000;
const SIGN_OUT_TIME_OUT_MS = 3000;

/** Posts one call to the platform. Features use `callServer`, which also stores the result and reports a failure. */
export function request(call: ServiceRequest): Promise<ServiceAnswer> {
  const transactionID = String(call.data?.transactionID || generateTransactionID());
  const aborter = new AbortController();
  return new Promise((resolve, reject) => {
    const release = () => {
      clearTimeout(timer);
      untrack();
    };
    const cancel = (reason: string) => {
      release();
      reject(new ServiceFailure(reason));
      aborter.abort();
    };
    const timer = setTimeout(() => cancel(TIMED_OUT), call.method === 'salir' ? SIGN_OUT_TIME_OUT_MS : TIME_OUT_MS);
    const untrack = trackRequest(transactionID, cancel);
    send(call, transactionID, aborter.signal).finally(release).then(resolve, reject);
  });
}

async function send(call: ServiceRequest, transactionID: string, signal: AbortSignal): Promise<ServiceAnswer> {
  const { method, type, header } = call;
  const credentials = await getUserCredentialsToRequest();
  const userAgent = await getUserAgent();
  const position = call.ignoreGetLocation ? {} : await positionParams(method);
  const params: Params = {
    ...asWireValues({ ...(mergesCredentials(call) && credentials), ...withoutUndefined(call.data) }),
    ...position,
    transactionID,
  };
  if (type === 'files') params.idEntorno = params.idEntornoPersona;

  const post = async (url: string, body: Params, headers: Record<string, string>, idPersona: unknown) => {
    if (signal.aborted) throw new ServiceFailure(TIMED_OUT);
    const answer = await postJson(url, body, { 'User-Agent': userAgent, ...headers }, signal);
    if (isLoggedAccount(idPersona)) setResponseRequestLog(answer);
    return answer;
  };

  let body = params;
  const { idPersona, TOKEN } = params;
  if (!AppConfig.isDevMode && !type && TOKEN && idPersona) {
    const wrapping = { methodToGetFormatParams: method, TOKEN, idPersona, data: encodeParams(params) };
    const wrap = () => post(`${webHost()}/formatParams`, wrapping, { Accept: '*/*' }, idPersona);
    const { status, data, config } = await wrap()
      // Wrapping changes nothing, so a lost answer costs nobody a press.
      .catch((failure) => (describeFailure(failure).kind === 'noAnswer' ? wrap() : Promise.reject(failure)))
      .catch((failure) => Promise.reject(Object.assign(failure, { neverLeft: true })));
    if (asResponseRecord(data).status === 'ERROR') throw new ServiceFailure('', { response: { status, data }, config });
    if (data) body = { idPersona, TOKEN, _formatParams: data };
  }
  if (credentials && !(body.idPersona && body.TOKEN)) {
    body = { ...body, idPersona: credentials.idPersona, TOKEN: credentials.TOKEN };
  }

  const host = type === 'files' ? filesHost() : type === 'WWW' ? webHost() : serviceHost();
  return post(`${host}/${method}`, body, { Accept: 'application/json', ...header }, credentials?.idPersona);
}

function mergesCredentials({ method, header }: ServiceRequest): boolean {
  if (method === 'chats_getConversacionExterna') return !header?.authorization;
  return method !== 'salir' && method !== 'login_login';
}

/** An optional parameter that was not given must not blank the credential of the same name. */
function withoutUndefined(params: Params = {}): Params {
  return Object.fromEntries(Object.entries(params).filter(([, value]) => value !== undefined));
}

/** The server reads numbers as text; 0, false and real lists travel as they are. */
function asWireValues(params: Params): Params {
  const asWireValue = (value: unknown) => {
    if (value === true) return '1';
    if (typeof value === 'number' && value !== 0) return String(value);
    if (Array.isArray(value) && !Number.isNaN(Number(value.join(',')))) return value.join(',');
    return value;
  };
  return Object.fromEntries(Object.entries(params).map(([name, value]) => [name, asWireValue(value)]));
}

function encodeParams(params: Params): string | null {
  try {
    return utf8ToBase64(encodeURIComponent(JSON.stringify(params)));
  } catch {
    return null;
  }
}
