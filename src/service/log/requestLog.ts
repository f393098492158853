/*
 * Keeps the last 2000 answered calls in memory, with their duration in numbers and in words.
 * setResponseRequestLog doesn't look at the account, so its caller has to ask isLoggedAccount.
 */
import { AppConfig } from '@/core/AppConfig';
import { asResponseRecord, type ServiceAnswer } from '../records';

export type RequestLogEntry = {
  id: number;
  droplet?: string;
  url: string;
  responseTime: number;
  responseTimeFormat: string;
};

const MOST_ENTRIES = 2000;

const UNITS = [
  ['day', 86_400_000, Number.POSITIVE_INFINITY],
  ['hour', 3_600_000, 24],
  ['minute', 60_000, 60],
  ['second', 1000, 60],
  ['millisecond', 1, 1000],
] as const;

let responseLog: RequestLogEntry[] = [];

/** Developer and boss accounts, the only ones whose calls are logged. */
export function isLoggedAccount(idPersona: unknown): boolean {
  return [...AppConfig.idsUsersDevelopers, ...AppConfig.idsUsersBoss].includes(Number(idPersona));
}

/**
 * Each count is what the next larger unit leaves over: 61500 gives "1 minute, 1 second, 500
 * milliseconds". Zero gives an empty text, and a negative duration loses its sign.
 */
export function formatDuration(ms: number): string {
  return UNITS.map(([unit, length, limit]) => ({ unit, count: Math.floor(Math.abs(ms) / length) % limit }))
    .filter(({ count }) => count > 0)
    .map(({ unit, count }) => `${count} ${unit}${count === 1 ? '' : 's'}`)
    .join(', ');
}

export function setResponseRequestLog({ request, config, data, responseTime }: ServiceAnswer) {
  const path = request.responseURL.slice(request.responseURL.lastIndexOf('/'));
  // Finds the inner method only where its name is the first property of the body.
  const wrapped = config.data.match(/^{"methodToGetFormatParams":"([^"]*)"/)?.[1];
  const entry = {
    id: Date.now(),
    droplet: asResponseRecord(data).droplet,
    url: wrapped ? `${path} (${wrapped})` : path,
    responseTime,
    responseTimeFormat: formatDuration(responseTime),
  };
  // The last 1999 entries and the new one make 2000. A new array leaves lists that were handed out
  // earlier unchanged.
  responseLog = [...responseLog.slice(1 - MOST_ENTRIES), entry];
}

export const getResponseRequestLogs = (): readonly RequestLogEntry[] => responseLog;

export function resetRequestLogs() {
  responseLog = [];
}
