const PREFIXES = 'kMGTPEZY';

/** "1.50 kB". An unusable size gives the number 0, so that the caller chooses what to show. */
export function fileSizeForHumans(size: number | string | null | undefined): string | 0 {
  const bytes = typeof size === 'string' ? Number.parseInt(size, 10) : size;
  if (!bytes || !Number.isFinite(bytes)) return 0;
  if (bytes < 1000) return `${bytes} ${Math.trunc(bytes) === 1 ? 'Byte' : 'Bytes'}`;
  const power = Math.min(Math.trunc(Math.log10(bytes) / 3), PREFIXES.length);
  return `${(bytes / 1000 ** power).toFixed(2)} ${PREFIXES[power - 1]}B`;
}
