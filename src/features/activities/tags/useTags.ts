import { useMemo } from 'react';
import { useAppSelector } from '@/core/store/hooks';
import type { TagRecord } from './TagsUtils';

export const sortTags = (tags: readonly TagRecord[] = []) =>
  [...tags].sort((a, b) => Number(a.tag > b.tag) - Number(a.tag < b.tag));

/** The person's tags of a type, by their text. */
export function useTags(type: number) {
  const tags = useAppSelector((state) => state.tags.tags[type]);
  return useMemo(() => ({ tags: sortTags(tags) }), [tags]);
}
