import type { Flag } from '@/core/records';

/** One of the person's tags within a type. Its text is its identity: case and accents count. */
export interface TagRecord {
  tag: string;
  /** How many of the person's objects carry it. */
  numOcurrencias?: number;
  /** Only nets have shared tags. */
  compartido?: Flag;
}

/** A tag as the record of what carries it tells it. */
export interface ObjectTag {
  tag: string;
  compartido?: Flag;
  /** When present, it alone decides whether the tag may be removed. */
  puedeEliminar?: Flag;
  sistema?: Flag;
}
