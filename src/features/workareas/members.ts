import type { PersonRecord } from '@/core/records';
import { sameId } from '@/core/utils/sameId';
import { sortByKeys } from '@/core/utils/sortByKeys';
import type { WorkAreaMember } from './records';

type Members = readonly WorkAreaMember[];

const among = <Person extends PersonRecord>(persons: readonly Person[], { idPersona }: PersonRecord) =>
  persons.find((person) => sameId(person.idPersona, idPersona));

export const roleKey = ({ idPersona, supervisor }: WorkAreaMember) => `${idPersona}:${supervisor ? 1 : 0}`;

/** What the server needs to get from the `former` members to these. A changed role is sent as an addition. */
export function memberChanges(former: Members, members: Members) {
  const changed = former.flatMap((was) => {
    const now = among(members, was);
    return now && roleKey(now) !== roleKey(was) ? [now] : [];
  });
  return {
    idsPersonasAsociadasAdd: [...changed, ...members.filter((member) => !among(former, member))].map(roleKey),
    idsPersonasAsociadasDel: former.flatMap((was) => (among(members, was) ? [] : (was.idPersona ?? []))),
  };
}

/** The members after the people picker. Whoever it did not list could not be unchecked, and stays. */
export const withPicked = (members: Members, chosen: readonly PersonRecord[], listed: readonly PersonRecord[]) => [
  ...members.filter((member) => !among(listed, member)),
  ...chosen.map((person) => among(members, person) ?? person),
];

export const withRole = (members: Members, { idPersona }: PersonRecord, supervisor: boolean) =>
  members.map((member) => (sameId(member.idPersona, idPersona) ? { ...member, supervisor } : member));

export const without = (members: Members, leaving: readonly PersonRecord[]) =>
  members.filter((member) => !among(leaving, member));

export const sortMembers = (members: Members) =>
  sortByKeys(members, ({ nombreCompleto, email }) => (nombreCompleto || email || '').toLowerCase());
