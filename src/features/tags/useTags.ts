/*
 * Gives a type's stored tags sorted by text. The sorted result is memoized, so it keeps its
 * identity until the stored list changes.
 */
import { useMemo } from 'react';
import { useAppSelector } from '@/core/store/hooks';
import { sortByKeys } from '@/core/utils/sortByKeys';
import type { TagRecord } from './records';

/**
 * A type not read yet sorts as an empty list.
 */
export const sortTags = (tags: readonly TagRecord[] = []) => sortByKeys(tags, ({ tag }) => tag);

/** The person's tags of a type, by their text. */
export function useTags(type: number) {
  const tags = useAppSelector((state) => state.tags.tags[type]);
  return useMemo(() => ({ tags: sortTags(tags) }), [tags]);
}
