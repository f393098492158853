import { MINUTE } from '../../core/clock';
import { refuse } from '../../core/refusal';
import { defineState, type World } from '../../core/world';
import { organisationById } from '../../directory/organisations';
import { hashPassword, hasPassword, type Person } from '../../directory/person';
import { personByEmail } from '../../directory/persons';

const ALLOWED_FAILURES = 5;
const LOCK_TIME = 5 * MINUTE;

/** The failed attempts of each person since their last sign-in. */
const failures = defineState(() => new Map<number, { count: number; lastAt: number }>());

export function countFailure(world: World, { idPersona }: Person) {
  const count = (failures(world).get(idPersona)?.count ?? 0) + 1;
  failures(world).set(idPersona, { count, lastAt: world.clock.now() });
}

/** Forgets the failed attempts and tells how many there were. */
export function takeFailures(world: World, { idPersona }: Person) {
  const count = failures(world).get(idPersona)?.count ?? 0;
  failures(world).delete(idPersona);
  return count;
}

/** The person with this e-mail and password, or a refusal that does not tell which of the two was wrong. */
export function checkPassword(world: World, email: string, password: string): Person {
  const person = personByEmail(world, email) ?? refuse('Login incorrecto', { http: 401 });
  const failed = failures(world).get(person.idPersona);
  if (failed && failed.count >= ALLOWED_FAILURES && world.clock.now() < failed.lastAt + LOCK_TIME) {
    refuse('Superado el número máximo de intentos fallidos permitidos', { http: 401 });
  }
  if (!hasPassword(person, password)) {
    countFailure(world, person);
    refuse('Login incorrecto', { http: 401 });
  }
  if (person.bloqueada) refuse('Su cuenta está bloqueada. Hable con un gestor de su organización.', { http: 403 });
  return person;
}

export function setPassword(world: World, person: Person, password: string) {
  const { regexp, formatopassword } = organisationById(person.idEntorno);
  if (!new RegExp(regexp).test(password)) refuse(`La contraseña no cumple los requisitos. ${formatopassword}`);
  person.passwordHash = hashPassword(password);
  takeFailures(world, person);
}
