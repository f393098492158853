/*
 * Writes milliseconds as words, as a countdown or as a stopwatch. The three formatters share
 * `split`, which drops fractions of a second and turns negative, infinite or NaN input into zero.
 */
import { t } from '@/i18n';

export const HOUR_MS = 3_600_000;
export const DAY_MS = 24 * HOUR_MS;

export const twoDigits = (value: number) => String(Math.floor(value)).padStart(2, '0');

/**
 * Hours are not limited to a day: 90,061,000 ms gives 25 hours, 1 minute, 1 second.
 */
function split(ms: number) {
  const total = Number.isFinite(ms) && ms > 0 ? Math.floor(ms / 1000) : 0;
  return { hours: Math.floor(total / 3600), minutes: Math.floor(total / 60) % 60, seconds: total % 60 };
}

/** "1horas 2min. 3seg." */
export function parseMillisecondsIntoReadableTime(ms: number): string {
  const { hours, minutes, seconds } = split(ms);
  // Seconds are always written, so zero still reads as something.
  return [
    hours > 0 && `${hours}${t('MSG_duracion_horas__TAREAS')}`,
    minutes > 0 && `${minutes}${t('MSG_minuto_abrev')}`,
    `${seconds}${t('MSG_segundo_abrev')}`,
  ]
    .filter(Boolean)
    .join(' ');
}

/** "02:03:04"; whole days are dropped. */
export function millisecondsToCountdown(ms: number): string {
  const { hours, minutes, seconds } = split(ms);
  return [hours % 24, minutes, seconds].map(twoDigits).join(':');
}

/** "02:03:04", or "1D 02:03:04" from a day on. */
export function stopwatchDuration(ms: number): string {
  // 25 hours make one day, and the countdown supplies the remaining "01:01:01".
  const days = Math.floor(split(ms).hours / 24);
  return (days > 0 ? `${days}D ` : '') + millisecondsToCountdown(ms);
}
