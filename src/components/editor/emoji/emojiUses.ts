/*
 * Keeps the person's emoji uses in the local database as one list under one key, which is read and
 * written whole.
 */
import { read, write } from '@/core/storage/database';

const KEY = 'emojis';

type EmojiUse = { id: string; cont: number; timestamp: number };

export const getEmojisMoreUsed = () => read<EmojiUse[]>(KEY);

/**
 * A known id is replaced in its place with its count raised by one; a new one is appended with 1.
 * Order by time is left to the reader.
 */
export function updateEmojisMoreUsed(id: string) {
  const uses = getEmojisMoreUsed() ?? [];
  const earlier = uses.find((use) => use.id === id);
  const latest = { id, cont: (earlier?.cont ?? 0) + 1, timestamp: Date.now() };
  write(KEY, earlier ? uses.map((use) => (use === earlier ? latest : use)) : [...uses, latest]);
}

/**
 * Replaces the whole stored list, so local counts are lost. Statistics without a timestamp are
 * dropped, and `count` is stored as `cont`.
 */
export function refreshEmojisMoreUsed(statistics: Record<string, { id: string; count: number; timestamp?: number }>) {
  const used = Object.values(statistics).filter(({ timestamp }) => timestamp);
  write(
    KEY,
    used.map(({ id, count, timestamp }) => ({ id, cont: count, timestamp })),
  );
}
