import type { Flag } from '@/core/records';

export const tagType = { all: 0, nets: 1, people: 2, activities: 3, files: 5, messages: 8 } as const;

/** One of the person's tags within a type. Its text is its identity: case and accents count. */
export interface TagRecord {
  tag: string;
  /** How many of the person's objects carry it. */
  numOcurrencias?: number;
  /** Only nets have shared tags. */
  compartido?: Flag;
}
