/*
 * Adds invented persons to an organisation until it has the size asked for, and does nothing if it
 * is already that large. Each new person enters both the table of persons and the memberships.
 */
import type { World } from '../core/world';
import { join, membersOf, organisationCircle } from './memberships';
import { organisationById } from './organisations';
import { NO_NAME, newPerson } from './person';
import { persons } from './persons';

/** Fills an organisation up to that many persons, with names and faces mixed from the demo people. */
export function growOrganisation(world: World, idEntorno: number, size: number) {
  const circle = organisationCircle(idEntorno);
  // Taken before the loop, so persons added in this run do not serve as models.
  const models = [...persons(world).values()].filter((person) => person.nombre !== NO_NAME);
  // Turns any index from zero up, fractions included, into a model. With the 50 named persons of a
  // fresh world, count 60 takes the first name of model 10, the first surname of model 1 (60 / 50
  // = 1.2) and the second of model 20 (420.024 modulo 50): Carlos Navarro León.
  const model = (index: number) => models[Math.floor(index) % models.length];
  for (let count = membersOf(world, circle).length; count < size; count++) {
    const idPersona = world.newId();
    const { nombre, nombreImagen, ocupacion } = model(count) ?? {};
    const person = newPerson({
      idPersona,
      idEntorno,
      email: `persona${idPersona}@${organisationById(idEntorno).domain}`,
      nombre,
      nombreImagen,
      ocupacion,
      apellido1: model(count / models.length)?.apellido1,
      apellido2: model(count * 7 + count / models.length ** 2)?.apellido2,
    });
    // The memberships were already worked out when the members were counted, so a new person in
    // this map does not reach them without the `join` that follows.
    persons(world).set(idPersona, person);
    join(world, circle, idPersona);
  }
}
