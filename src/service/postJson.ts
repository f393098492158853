/*
 * Posts a JSON body and returns the reply with its timing, or throws a `ServiceFailure`: one
 * without a response when the exchange breaks off, one with status and body when the status is
 * outside the 2xx range.
 */
import type { ServiceAnswer } from './records';
import { NETWORK_ERROR, ServiceFailure } from './ServiceFailure';
import { noteServerTime } from './serverClock';

function parseOrKeep(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

export async function postJson(
  url: string,
  body: object,
  headers: Record<string, string>,
  signal: AbortSignal,
): Promise<ServiceAnswer> {
  const config = { url, data: JSON.stringify(body) };
  const sentAt = Date.now();
  let response: Response;
  let data: unknown;
  try {
    response = await fetch(url, {
      method: 'POST',
      body: config.data,
      headers: { 'Content-Type': 'application/json', ...headers },
      credentials: 'include',
      signal,
    });
    noteServerTime(response.headers.get('date'), sentAt);
    data = parseOrKeep(await response.text());
  } catch {
    // An abort through `signal` ends here too, as does a body that breaks off after its headers
    // came.
    throw new ServiceFailure(NETWORK_ERROR, { config, brokeAfter: Date.now() - sentAt });
  }
  const { ok, status } = response;
  // Stands outside the `try`, or this failure would be caught and turned into a network error.
  if (!ok)
    throw new ServiceFailure(`Request failed with status code ${status}`, { response: { status, data }, config });
  return { status, data, config, request: { responseURL: response.url || url }, responseTime: Date.now() - sentAt };
}
