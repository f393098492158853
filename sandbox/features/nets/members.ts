/*
 * Builds the picture of who sits where in a net, and changes roles and seats. Each method first
 * gets the net through myNet, which is told the right that the action needs. The two matrix
 * methods share one builder, whose result has two halves: the matrix refers to people, teams and
 * groups by id, and the dictionary holds their records. Role changes and departures alter the net
 * itself and then end in settle, directly or through unseat, so that the table of memberships
 * follows.
 */
import { type Call, type Feature, method } from '../../core/feature';
import { int, ints, optional } from '../../core/params';
import { refuse } from '../../core/refusal';
import { membersOf } from '../../directory/memberships';
import { listedPerson } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { allTeams } from '../people/teams';
import { isInNet, myNet } from './access';
import { suggestions } from './invitations';
import { type Net, type NetRole, settle, unseat } from './model';
import { groupRecord } from './records';

const byId = <Value>(ids: Iterable<number>, read: (id: number) => Value) =>
  Object.fromEntries([...ids].map((id) => [id, read(id)]));

/** Managers get every suggestion, as lists. Those who suggest get their own, one for each person and group. */
function matrixOf(call: Call, net: Net, audience: 'manager' | 'suggester') {
  const { world, me } = call;
  const person = (id: number) => listedPerson(call, personById(world, id));
  const holders = (role: NetRole) =>
    Object.fromEntries([...net.roles].flatMap(([id, held]) => (held === role ? [[id, true]] : [])));
  // Both sets fill up while the seats and suggestions are walked, so the dictionary has to be
  // built after those loops. An id that isn't added here gets no record of its own there.
  const persons = new Set<number>();
  const teams = new Set<number>();

  const personasPorGrupo = Object.fromEntries(
    net.groups.map(({ idGrupo, seats }) => {
      const entries = [...seats].map(([idPersona, seat]) => {
        persons.add(idPersona);
        // A seat can list NO_TEAM (-1), which stays in the entry's equipos but has no team to
        // describe, so only ids found in allTeams reach the dictionary.
        for (const idEquipo of seat.teams) if (allTeams(world).has(idEquipo)) teams.add(idEquipo);
        // Pending is kept for the whole net, so a person has the same mark in each group. It is
        // true or undefined, never false.
        const invitacion = net.pending.has(idPersona) || undefined;
        return [idPersona, { invitacion, equipos: byId(seat.teams, () => true), idIdentidad: seat.idIdentidad }];
      });
      return [idGrupo, Object.fromEntries(entries)];
    }),
  );

  const sugerencias: Record<number, Record<number, unknown>> = {};
  for (const [idSugerenciaInvitacion, { idRed, idGrupo, idPersona, idPersonaSugiere }] of suggestions(world)) {
    if (idRed !== net.idRed || (audience === 'suggester' && idPersonaSugiere !== me.idPersona)) continue;
    persons.add(idPersona).add(idPersonaSugiere);
    const suggestion = { idSugerenciaInvitacion, idPersonaSugiere };
    // The stored value may be missing, a list or a single object, and flat() makes a list of each.
    // For a manager, a second suggestion turns [a] into [a, b]; for a suggester the later one
    // replaces the earlier.
    const all = [sugerencias[idGrupo]?.[idPersona] ?? [], suggestion].flat();
    sugerencias[idGrupo] = { ...sugerencias[idGrupo], [idPersona]: audience === 'manager' ? all : suggestion };
  }

  return {
    matrix: {
      personasPorGrupo,
      sugerencias,
      supervisores: holders('supervisor'),
      supervisoresCiegos: holders('blindSupervisor'),
      vips: holders('vip'),
    },
    diccionario: {
      personas: byId(persons, person),
      equipos: byId(teams, (id) => ({
        ...allTeams(world).get(id),
        integrantes: byId(membersOf(world, `team:${id}`), person),
      })),
      grupos: Object.fromEntries(net.groups.map((group) => [group.idGrupo, groupRecord(call, group)])),
      identidades: Object.fromEntries(net.identities.map((identity) => [identity.idIdentidad, identity])),
    },
  };
}

const setsRole = (role: NetRole, grants: boolean) =>
  method({ idRed: int, idsPersonasModificadas: ints }, (call, { idRed, idsPersonasModificadas }) => {
    const net = myNet(call, idRed, 'puedeInvitar');
    for (const id of idsPersonasModificadas) {
      if (!isInNet(call.world, net, id)) refuse('La persona no ha aceptado la invitación');
      // The map holds one role per person, so granting another would overwrite the first. Someone
      // without a role falls back to the one being granted and passes: a supervisor can't be made
      // vip, but a vip can again.
      if (grants && (net.roles.get(id) ?? role) !== role) refuse('La persona ya tiene otro rol en la red');
      // Taking away a role that the person doesn't hold changes nothing: a supervisor stays one
      // when vip is withdrawn.
      if (grants) net.roles.set(id, role);
      else if (net.roles.get(id) === role) net.roles.delete(id);
      // A role opens all groups of the net, so gaining or losing it changes the group circles too.
      settle(call.world, net, id);
    }
  });

export const netMembership: Feature = {
  methods: {
    redes_getMatrix: method({ idRed: int }, (call, { idRed }) =>
      matrixOf(call, myNet(call, idRed, 'puedeInvitar'), 'manager'),
    ),
    redes_getMatrixSugerir: method({ idRed: int }, (call, { idRed }) =>
      matrixOf(call, myNet(call, idRed, 'puedeSugerirInvitacion'), 'suggester'),
    ),

    redes_abandonarRed: method({ idRed: int, idPersonaEliminada: int, idEquipo: optional(int) }, (call, params) => {
      const { idPersonaEliminada: idPersona, idEquipo } = params;
      const net = myNet(call, params.idRed, idPersona === call.me.idPersona ? 'puedeAbandonarRed' : 'puedeInvitar');
      // A missing or negative idEquipo means the person's own place, as NO_TEAM is -1. The creator
      // can't give that up, but can still lose a place held through a team.
      const isOwnSeat = idEquipo === undefined || idEquipo < 0;
      if (idPersona === net.idCreador && isOwnSeat) refuse('El propietario no puede abandonar la red');
      // With a team, a seat goes only when no other team is left in it: {-1, 7} without 7 stays as
      // {-1}. Without one, the whole seat goes in each group.
      unseat(call.world, net, net.groups, idPersona, idEquipo);
    }),

    redes_hacerVIP: setsRole('vip', true),
    redes_hacerNoVIP: setsRole('vip', false),
    redes_hacerSupervisor: setsRole('supervisor', true),
    redes_hacerNoSupervisor: setsRole('supervisor', false),
    redes_hacerSupervisorCiego: setsRole('blindSupervisor', true),
    redes_hacerNoSupervisorCiego: setsRole('blindSupervisor', false),
  },
};
