import { defineState, type World } from '../core/world';
import { persons } from './persons';

/** What persons can belong to, by kind and id: "organisation:1", "team:3". */
export type Circle = `${string}:${number}`;
export type Role = 'manager' | 'member' | 'guest';

export const organisationCircle = (idEntorno: number): Circle => `organisation:${idEntorno}`;

/** The one table from which rights and audiences are worked out. */
const memberships = defineState((world) => {
  const table = new Map<Circle, Map<number, Role>>();
  for (const { idPersona, idEntorno, gestor, interno } of persons(world).values()) {
    const circle = organisationCircle(idEntorno);
    const role = gestor ? 'manager' : interno ? 'member' : 'guest';
    table.set(circle, (table.get(circle) ?? new Map()).set(idPersona, role));
  }
  return table;
});

export function join(world: World, circle: Circle, idPersona: number, role: Role = 'member') {
  const table = memberships(world);
  table.set(circle, (table.get(circle) ?? new Map()).set(idPersona, role));
}

export function leave(world: World, circle: Circle, idPersona: number) {
  memberships(world).get(circle)?.delete(idPersona);
}

export const roleIn = (world: World, circle: Circle, idPersona: number) =>
  memberships(world).get(circle)?.get(idPersona);

export const membersOf = (world: World, circle: Circle) => [...(memberships(world).get(circle)?.keys() ?? [])];

const circlesOf = (world: World, idPersona: number) =>
  [...memberships(world)].flatMap(([circle, members]) => (members.has(idPersona) ? [circle] : []));

/** The ids of the circles of one kind that the person is in. */
export const idsJoinedBy = (world: World, kind: string, idPersona: number) =>
  circlesOf(world, idPersona).flatMap((circle) =>
    circle.startsWith(`${kind}:`) ? [Number(circle.split(':')[1])] : [],
  );

/** Who shares a circle with the person, and so sees them and is seen by them. The person is among them. */
export const acquaintancesOf = (world: World, idPersona: number) =>
  new Set(circlesOf(world, idPersona).flatMap((circle) => membersOf(world, circle)));
