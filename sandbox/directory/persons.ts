/*
 * Holds the persons of each world by id, filled with the demo people on first use.
 */
import { refuse } from '../core/refusal';
import { defineState, type World } from '../core/world';
import { demoPersons } from './demoPersons';

export const persons = defineState(
  (world) => new Map(demoPersons(world.createdAt).map((person) => [person.idPersona, person])),
);

/**
 * For ids that must exist: an unknown one ends in a refusal, so callers need no check.
 */
export const personById = (world: World, idPersona: number) =>
  persons(world).get(idPersona) ?? refuse('No existe la persona', { http: 404 });

/**
 * Only the address asked for is trimmed and lowered, so stored ones must be in lower case. Gives
 * undefined if nobody has it.
 */
export const personByEmail = (world: World, email: string) =>
  [...persons(world).values()].find((person) => person.email === email.trim().toLowerCase());
