/*
 * Turns a stored `Person` into the records that callers receive. `personRecord` is the base:
 * `listedPerson` cuts it down for lists, and `ownRecord` extends it with what only concerns the
 * person themselves. After a change, `announceChange` tells the others to fetch the record anew.
 */
import type { OpenCall } from '../core/feature';
import { listed } from '../core/traffic';
import { acquaintancesOf, idsJoinedBy } from './memberships';
import { organisationById } from './organisations';
import { dockOf, permissionsOf } from './permissions';
import { DEFAULT_PICTURE, NO_NAME, type Person } from './person';
import { personById } from './persons';

type Asking = Pick<OpenCall, 'world' | 'origin'>;

/**
 * Leaves out names without a value, and gives NO_NAME rather than an empty text when none remains.
 */
const joinNames = (...names: string[]) => names.filter((name) => name !== NO_NAME).join(' ') || NO_NAME;

export const namesOf = ({ nombre, apellido1, apellido2, alias }: Person) => ({
  nombre,
  apellido1,
  apellido2,
  alias,
  apellidos: joinNames(apellido1, apellido2),
  nombreCompleto: joinNames(nombre, apellido1, apellido2),
});

/**
 * The default picture has no address. For others the address holds the literal word __TOKEN__, so
 * no session token is written into a record.
 */
export const pictureAddress = ({ origin }: Asking, { nombreImagen }: Person) =>
  nombreImagen === DEFAULT_PICTURE ? '' : `${origin}/personas_getImagen/${nombreImagen}?TOKEN=__TOKEN__`;

/** The complete record of a person, as others see it. */
export function personRecord(call: Asking, person: Person) {
  // Fields are named one by one, so a new field of `Person` stays out of the record until it is
  // added here. That keeps `passwordHash` and `linkedTo` inside.
  const { idEntorno, nombre } = organisationById(person.idEntorno);
  return {
    idPersona: person.idPersona,
    ...namesOf(person),
    email: person.email,
    urlImagen: pictureAddress(call, person),
    nombreImagen: person.nombreImagen,
    idEntorno,
    entorno: { idEntorno, nombre },
    interno: person.interno,
    gestor: person.gestor,
    nomina: person.nomina,
    bloqueada: person.bloqueada,
    activo: person.activo,
    soloLectura: person.soloLectura,
    estado: person.estado,
    estadoAnimo: person.estadoAnimo,
    ocupacion: person.ocupacion,
    extensionTelefonica: person.extensionTelefonica,
    subirNomina: person.subirNomina,
    preguntarSubirNomina: person.preguntarSubirNomina,
    aceptaPoliticaPrivacidad: person.aceptaPoliticaPrivacidad,
    timeZone: person.timeZone,
    __schema: ['persona-completa'],
  };
}

/**
 * These must be keys of the complete record, since `listedPerson` builds that first and then hands
 * it over with this list.
 */
const LISTED_FIELDS = [
  'idPersona',
  'nombreCompleto',
  'nombre',
  'apellido1',
  'apellido2',
  'alias',
  'email',
  'urlImagen',
] as const;

/** A person inside a list or inside another record: an author, a member, a recipient. */
export const listedPerson = (call: Asking, person: Person) =>
  listed(call.world, personRecord(call, person), LISTED_FIELDS);

/** The record of a person for that person. */
export function ownRecord(call: Asking, me: Person) {
  // Own records carry the whole organisation, password rule included, except for its domain. It
  // has to come after the spread of `personRecord`, whose `entorno` has only id and name.
  const { domain: _, ...entorno } = organisationById(me.idEntorno);
  // Each linked id must belong to an existing person, or the whole call is refused with a 404.
  const linked = [...me.linkedTo].map((id) => personById(call.world, id));
  return {
    ...personRecord(call, me),
    entorno,
    idsEntornosPersona: idsJoinedBy(call.world, 'organisation', me.idPersona),
    dock: dockOf(me),
    permisos: permissionsOf(me),
    sipUser: me.sipUser,
    personasVinculadas: Object.fromEntries(
      linked.map((person) => [
        person.idPersona,
        {
          ...namesOf(person),
          email: person.email,
          urlImagen: pictureAddress(call, person),
          entorno: organisationById(person.idEntorno).nombre,
        },
      ]),
    ),
    redMiQuelva: { idRed: personalNetOf(me) },
    redEntorno: { idRed: environmentNetOf(me.idEntorno) },
    desconexionDigital: me.desconexionDigital,
    datosLogin: me.datosLogin,
  };
}

/**
 * Net ids are computed and not stored: person 7 has 9000007 and organisation 1 has 1001.
 */
export const personalNetOf = ({ idPersona }: Person) => 9_000_000 + idPersona;
export const environmentNetOf = (idEntorno: number) => 1000 + idEntorno;

/** Tells all who see the person to read their record again. */
export function announceChange({ world, push }: OpenCall, { idPersona }: Person) {
  // The person is among the receivers. Only the id is sent, so everyone reads the new data through
  // a call of their own.
  push.toPersons(acquaintancesOf(world, idPersona), {
    tipo: 'persona',
    subtipo: 'recargarUsuario',
    data: { idPersona },
  });
}
