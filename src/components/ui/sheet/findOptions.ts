/*
 * Searches option names for a sheet; both sides pass through sanitizeTextToSearch, and a separator
 * or an entry without Valor never matches.
 */
import { sanitizeTextToSearch } from '@/core/utils/TextUtils';
import type { SheetOption } from './SheetOption';

export function findOptions(options: readonly SheetOption[], text: string) {
  const wanted = sanitizeTextToSearch(text);
  return options.filter(
    ({ Valor, name, separator }) => !separator && Valor && sanitizeTextToSearch(String(name ?? '')).includes(wanted),
  );
}
