import type { Flag } from '@/core/records';

export interface ObjectTag {
  tag: string;
  compartido?: Flag;
  /** When present, it alone decides whether the tag may be removed. */
  puedeEliminar?: Flag;
  sistema?: Flag;
}
