/*
 * Answers which persons the caller may see, starting from `acquaintancesOf` in each method.
 * Requests for given ids and for the chat use the full circle, while messages, invitations and
 * related persons go through `reachable`, which narrows it to others who are active and not
 * blocked.
 */
import { type Call, type Feature, method } from '../../core/feature';
import { fixed, ints } from '../../core/params';
import { demand } from '../../core/refusal';
import { acquaintancesOf } from '../../directory/memberships';
import type { Person } from '../../directory/person';
import { listedPerson, personRecord } from '../../directory/personRecord';
import { personById } from '../../directory/persons';

const records = (call: Call, persons: Person[]) => persons.map((person) => listedPerson(call, person));

/**
 * `reachable` leaves the caller out by comparing objects, so it needs `personById` to return the
 * same object that `call.me` holds.
 */
const acquaintances = ({ world, me }: Call) =>
  [...acquaintancesOf(world, me.idPersona)].map((idPersona) => personById(world, idPersona));

/** The others who would get what is sent to them. */
const reachable = (call: Call) =>
  acquaintances(call).filter((person) => person !== call.me && person.activo && !person.bloqueada);

/** The lists of persons that the caller may see. */
export const directories: Feature = {
  methods: {
    personas_getPersonasDeIdsPersonas: method({ idsPersonas: ints }, (call, { idsPersonas }) => {
      // Ids outside the caller's acquaintances are dropped without an error, so the reply can be
      // shorter than the request. The order asked for stays, and an id given twice comes back
      // twice.
      const visible = acquaintancesOf(call.world, call.me.idPersona);
      return idsPersonas.filter((id) => visible.has(id)).map((id) => personRecord(call, personById(call.world, id)));
    }),

    personas_getPersonasEnRedGrupoConPersonaParaChat: method({ idRed: fixed(0), idGrupo: fixed(1) }, (call) =>
      records(call, acquaintances(call)),
    ),

    personas_getPersonasEnRedGrupoConPersonaParaMensajes: method({}, (call) => records(call, reachable(call))),

    personas_getPersonasParaInvitar: method({}, (call) => {
      // Inviting needs `interno`; the list itself is the same as for messages.
      demand(call.me.interno);
      return records(call, reachable(call));
    }),

    personas_getPersonasRelacionadas: method({}, (call) => {
      const arrayPersonas = records(call, reachable(call));
      return { arrayPersonas, total: arrayPersonas.length };
    }),
  },
};
