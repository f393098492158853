/*
 * Builds the report of a failed call or a caught exception and sends it to the server. Errors
 * without text and those that match NEVER_REPORTED end before anything is read. The token is
 * fetched first, because the error text, the stack and the parameters are all searched for it
 * while the record is built. A stored error is cleared only after the server has accepted a
 * report.
 */
import { AppConfig } from '@/core/AppConfig';
import { clearError, getUserCredentialsToRequest } from '@/core/LocalStore';
import { escapeHtml } from '@/core/utils/escapeHtml';
import { bestUserName } from '@/core/utils/UserUtils';
import { device } from '@/platform/device';
import { os } from '@/platform/os';
import { asResponseRecord } from '../records';
import { request } from '../request';
import { NETWORK_ERROR, TIMED_OUT } from '../ServiceFailure';
import type { FailedCall } from './errorsSlice';
import { reportedParams, withoutToken } from './reportedParams';

type Report = Omit<FailedCall, 'error'> & { error?: string; stack?: string; isFatal?: boolean };

/**
 * These are matched as parts of the text, so the unfinished status code 5 covers 500, 502 and 504
 * alike.
 */
const NEVER_REPORTED = [
  NETWORK_ERROR,
  TIMED_OUT,
  'Request failed with status code 5',
  'No se ha definido ningún cambio',
];

/** Never rejects: a report that fails is dropped, so that failing can't feed itself. */
export async function sendReportError(report: Report): Promise<void> {
  const { error } = report;
  if (!error || NEVER_REPORTED.some((fragment) => error.includes(fragment))) return;
  try {
    const data = errorReportRecord(report, (await getUserCredentialsToRequest())?.TOKEN);
    const answer = await request({ method: 'error_enviarInformeDeError', data });
    // A refusal can arrive as an ordinary answer with status ERROR. The stored error then stays,
    // and reportStoredError can send it again.
    if (asResponseRecord(answer.data).status !== 'ERROR') clearError();
  } catch {}
}

function errorReportRecord({ error, ws, user, originalError, stack, isFatal }: Report, token?: string) {
  // The token is replaced before the headline is cut, since half a token at the cut would no
  // longer match and would stay in the subject.
  const text = withoutToken(error, token);
  const { version, env } = AppConfig;
  const browser = `${os} versión ${device.systemVersion}`;
  const person = user?.user;
  // Up to and including the first line break, however far that is, or else the first 100
  // characters: "a\nb" gives "a\n".
  const headline = text.slice(0, text.includes('\n') ? text.indexOf('\n') + 1 : 100);
  const html = [
    `ENV: ${env}`,
    `Versión: [${version}]`,
    `Compilación: [${device.buildNumber}]`,
    `Sistema Operativo: [${browser}]`,
    `Modelo: [${device.model}]`,
    text,
    `stack: ${withoutToken(stack, token) || 'no stack'}`,
    `isFatal : ${isFatal}`,
  ].join(' || ');
  return {
    browser,
    deviceModel: device.model,
    appBuildNumber: device.buildNumber,
    funcName: 'errorMovil',
    errorStr: text,
    postURL: 'no postURL',
    params: withoutToken(reportedParams(originalError, ws), token),
    paramsWS: ws || 'no paramsWS',
    errorObj: 'no errorObj',
    text: 'no text',
    traza: 'no traza',
    historial: 'no historial',
    historial_Leyenda: 'no historial leyenda',
    ...(person && {
      nombreCompleto: bestUserName(person),
      nombreEntorno: person.entorno?.nombre,
      email: person.email,
      ldap: person.ldap,
    }),
    vorlim: JSON.stringify({ subject: `errorMovil: [versión: ${version}] ${headline}`, html: escapeHtml(html) }),
  };
}
