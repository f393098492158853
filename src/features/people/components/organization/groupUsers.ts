/*
 * Arranges people for display: one function splits them by organisation, the other narrows them by
 * relationship. Neither calls the other, so a caller can use them in either order.
 */
import type { PersonRecord } from '@/core/records';
import { sortFirstMeByName } from '@/core/utils/UserUtils';

export type Relationship = 'all' | 'members' | 'noMembers' | 'managers';

/** By the organisation's id as text. Each group is sorted by name, with the signed-in person first. */
export function getUsersGroupByOrganization(users: readonly PersonRecord[], me: PersonRecord | null | undefined) {
  const groups = new Map<string, PersonRecord[]>();
  for (const person of sortFirstMeByName(users, me)) {
    // Someone without an `entorno`, or without an id in it, gets the key 'undefined', so such
    // people share one group instead of being dropped.
    const id = String(person.entorno?.idEntorno);
    const group = groups.get(id);
    // Pushing in the order of the sorted list is what keeps each group sorted; no group is sorted
    // again.
    if (group) group.push(person);
    else groups.set(id, [person]);
  }
  return groups;
}

const RELATIONSHIPS: Record<Relationship, (person: PersonRecord) => unknown> = {
  all: () => true,
  members: ({ interno }) => interno,
  noMembers: ({ interno }) => !interno,
  managers: ({ gestor }) => gestor,
};

export const filterUsersByRelationship = (users: readonly PersonRecord[], filter: Relationship) =>
  users.filter(RELATIONSHIPS[filter]);
