/*
 * Downloads the picture of a day into the documents folder and records when the service last
 * answered. downloadPicture shares one running download per address, save writes the file and the
 * time, and needUptateBackgroundImage reads that time to tell whether an hour has passed. The end
 * of the session aborts the download in progress, which then records nothing.
 */
import dayjs from 'dayjs';
import { AppConfig } from '@/core/AppConfig';
import { getUserAgent } from '@/core/LocalStore';
import { onSessionEnd } from '@/core/sessionScope';
import { readNumber, write } from '@/core/storage/database';
import { HOUR_MS } from '@/core/utils/durations';
import type { Id } from '@/core/utils/sameId';
import { files } from '@/platform/files';

const KEY = 'lastTimeGetQuelvaImage';

/**
 * A stored 0 counts as no time at all.
 */
export const getLastTimeGetQuelvaImage = () => readNumber(KEY) || undefined;

export const pictureDate = (time?: number) => dayjs(time).format('DD-MM-YYYY');

export const picturePath = (date = pictureDate()) => `${files.documents}/FONDO_QUELVA_${date}.jpeg`;

/**
 * Person 7 on 26-12-2026 gives "?idPersona=7&date=26-12-2026"; without a person the query holds
 * the date alone.
 */
export const pictureUrl = (date: string, idPersona?: Id | null) =>
  encodeURI(`${AppConfig.backgroundImage}?${idPersona ? `idPersona=${idPersona}&` : ''}date=${date}`);

export function needUptateBackgroundImage() {
  const last = getLastTimeGetQuelvaImage();
  return !last || Date.now() > last + HOUR_MS;
}

let running: { url: string; abort: AbortController; saved: Promise<boolean> } | undefined;

/**
 * Spares today's file besides the one just written, as the two differ when midnight passes during
 * a download.
 */
async function deleteOlderThan(kept: string) {
  const pictures = (await files.list(files.documents)).filter((name) => /^FONDO_QUELVA_[\d-]{10}\.jpeg$/.test(name));
  const older = pictures
    .map((name) => `${files.documents}/${name}`)
    .filter((path) => path !== kept && path !== picturePath());
  await Promise.all(older.map(files.delete));
}

async function save(url: string, to: string, signal: AbortSignal) {
  let saved = true;
  try {
    await files.download({ url, to, signal, headers: { 'User-Agent': await getUserAgent() } });
  } catch (failure) {
    // A refusal is an answer too, and holds for the hour.
    if (!(failure as { status?: number }).status) return false;
    saved = false;
  }
  // Must come before the write: a download may finish although its session has ended.
  if (signal.aborted) return false;
  write(KEY, Date.now());
  // A failed clean-up is ignored, since the new picture is already in place.
  if (saved) await deleteOlderThan(to).catch(() => {});
  return saved;
}

/** Tells whether the day's file was written. Displays that ask at the same time share one download. */
export function downloadPicture(date: string, idPersona: Id): Promise<boolean> {
  const url = pictureUrl(date, idPersona);
  if (running?.url === url) return running.saved;
  const abort = new AbortController();
  // A download that ends late must not clear the entry of a newer one, hence the comparison.
  const saved = save(url, picturePath(date), abort.signal).finally(() => {
    if (running?.abort === abort) running = undefined;
  });
  running = { url, abort, saved };
  return saved;
}

onSessionEnd(() => {
  running?.abort.abort();
  running = undefined;
});
