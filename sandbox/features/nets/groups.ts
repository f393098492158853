/*
 * Answers the `grupos_` calls: listing a net's groups and their people, adding, editing, ordering
 * and deleting groups, taking people out, and handing out identities. Handlers get the net or
 * group through myNet or myGroup, usually with the right they need, and then change the shared
 * objects directly. Checks come before the first change in each handler, so a refused call leaves
 * the net as it was. Keep that order when adding a step, since nothing here undoes a change.
 */
import { type Call, type Feature, method } from '../../core/feature';
import { fixed, flag, int, ints, optional, readParams, record, text, wrongParam } from '../../core/params';
import { demand, refuse } from '../../core/refusal';
import { leave } from '../../directory/memberships';
import { listedPerson } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { groupById, groupMembers, isInGroup, isInNet, myGroup, myGroups, myNet, netMembers } from './access';
import { addGroup, GENERAL_GROUP, type Group, groupCircle, type Net, NO_TEAM, unseat } from './model';
import { groupRecord } from './records';

const OF_GROUP = { idRed: int, idGrupo: int };
/**
 * `idsIdentidades` is read as one number in spite of its plural name, and becomes the group's
 * `idIdentidad`.
 */
const SETTINGS = { nombre: text, descripcion: text, color: text, idsIdentidades: optional(int) };

/**
 * Shared by adding and editing. `edited` is left out of the comparison, or saving a group under
 * its present name would be refused. Names are compared exactly, so 'Actas' and 'actas' can exist
 * side by side, and the name of a deleted group is free again.
 */
function checkSettings(net: Net, nombre: string, idIdentidad: number | undefined, edited?: Group) {
  if (!nombre.trim()) refuse('El grupo necesita un nombre');
  if (net.groups.some((group) => group !== edited && group.nombre === nombre)) {
    refuse('Ya existe un grupo con ese nombre');
  }
  // An absent or zero identity is not checked; any other must be among those of the net.
  if (idIdentidad && !net.identities.some((known) => known.idIdentidad === idIdentidad)) {
    refuse('No existe la identidad');
  }
}

/**
 * The nested object is read from the raw call with its own readers. It names a group that may be
 * in another net, and the caller has to be a member of it; myGroup is called for that refusal
 * alone.
 */
function supportData(call: Call) {
  const data = readParams({ ...OF_GROUP, arrayPuntuaciones: ints }, record(call.raw.datosSoporte, 'datosSoporte'));
  myGroup(call, data.idRed, data.idGrupo);
  return data;
}

/** Exactly one of "setX" and "unsetX" comes with every edit. */
function switched({ raw }: Call, name: string) {
  const on = flag(raw[`set${name}`], name);
  // True and false give true, false and true give false; two equal flags contradict each other and
  // are refused.
  return on === flag(raw[`unset${name}`], name) ? wrongParam(`set${name}`) : on;
}

/** A group that people can be taken out of by the caller. */
function groupToLeave(call: Call, idRed: number, idGrupo: number, isSelf = false) {
  // Leaving by oneself takes no more than membership, while taking out somebody else needs the
  // right to invite.
  const net = myNet(call, idRed, isSelf ? undefined : 'puedeInvitar');
  if (idGrupo === GENERAL_GROUP) refuse('No se puede abandonar el grupo general');
  return { net, group: groupById(call.world, idRed, idGrupo) };
}

/**
 * Makes both the assigning and the removing method, so the two cannot differ in their checks.
 */
const setsIdentity = (holds: boolean) =>
  method({ ...OF_GROUP, idIdentidad: int, idPersonaAsignada: int }, (call, params) => {
    const net = myNet(call, params.idRed, 'puedeInvitar');
    const group = groupById(call.world, params.idRed, params.idGrupo);
    const seat = group.seats.get(params.idPersonaAsignada);
    // A pending person has a seat as well, so the seat alone doesn't prove membership.
    if (!seat || net.pending.has(params.idPersonaAsignada)) refuse('La persona no pertenece al grupo');
    // Only the identity that the group itself has can be given or taken; being known to the net is
    // not enough.
    if (group.idIdentidad !== params.idIdentidad) refuse('No existe la identidad');
    seat.idIdentidad = holds ? params.idIdentidad : undefined;
  });

export const groups: Feature = {
  methods: {
    grupos_getGruposDeRedYPersona: method({ idRed: int }, (call, { idRed }) =>
      myGroups(call, myNet(call, idRed)).map((group) => groupRecord(call, group)),
    ),

    grupos_getGruposDeRedYOtraPersona: method(
      { idRed: int, idPersonaOtra: int, conNotificaciones: fixed(1) },
      (call, { idRed, idPersonaOtra }) =>
        myNet(call, idRed, 'puedeInvitar')
          .groups.filter((group) => isInGroup(call.world, group, idPersonaOtra))
          .map((group) => groupRecord(call, group)),
    ),

    grupos_getIntegrantesDeRedGrupo: method(OF_GROUP, (call, { idRed, idGrupo }) => {
      const { world } = call;
      // Group 0 stands for the whole net, and then membership of the net is all the caller needs.
      const ids = idGrupo
        ? groupMembers(world, myGroup(call, idRed, idGrupo).group)
        : netMembers(world, myNet(call, idRed));
      return ids.map((id) => listedPerson(call, personById(world, id)));
    }),

    grupos_addGrupo: method(
      {
        ...SETTINGS,
        idRed: int,
        idTipoGrupo: int,
        idPersonaCreador: int,
        esDeSoporte: flag,
        conAcuseDeRecibo: flag,
        conEnvioEmailConPublicacionActividades: flag,
        idPrivacidad: fixed(1),
        tareasPublicasPorDefecto: fixed(1),
      },
      (call, { idRed, idsIdentidades, idPersonaCreador, idPrivacidad, tareasPublicasPorDefecto, ...fields }) => {
        const net = myNet(call, idRed, 'puedeCrearGrupos');
        // The creator's id is in the call, but it may only be the caller's own.
        demand(idPersonaCreador === call.me.idPersona);
        checkSettings(net, fields.nombre, idsIdentidades);
        const datosSoporte = fields.esDeSoporte ? supportData(call) : {};
        return groupRecord(call, addGroup(call.world, net, { ...fields, datosSoporte, idIdentidad: idsIdentidades }));
      },
    ),

    grupos_updateGrupo: method(
      { ...OF_GROUP, ...SETTINGS, idsIdentidadesEliminadas: optional(int) },
      (call, { idRed, idGrupo, idsIdentidades, idsIdentidadesEliminadas, ...fields }) => {
        const { net, group } = myGroup(call, idRed, idGrupo, 'puedeModificarDatosGrupo');
        checkSettings(net, fields.nombre, idsIdentidades, group);
        const esDeSoporte = switched(call, 'EsDeSoporte');
        // The values are all worked out before the first one is copied, so a refusal by switched
        // or supportData leaves the group untouched. For the identity, a new one wins; without it,
        // a removal clears the old one, and with neither the group keeps what it has.
        Object.assign(group, fields, {
          esDeSoporte,
          datosSoporte: esDeSoporte ? supportData(call) : {},
          conAcuseDeRecibo: switched(call, 'ConAcuseDeRecibo'),
          conEnvioEmailConPublicacionActividades: switched(call, 'ConEnvioEmailConPublicacionActividades'),
          idIdentidad: idsIdentidades ?? (idsIdentidadesEliminadas ? undefined : group.idIdentidad),
        });
        // Seats lose their identity even if the same call gives the group a new one, so its
        // speakers have to be assigned again.
        if (idsIdentidadesEliminadas) for (const seat of group.seats.values()) seat.idIdentidad = undefined;
      },
    ),

    grupos_deleteGrupo: method(OF_GROUP, (call, { idRed, idGrupo }) => {
      const { net, group } = myGroup(call, idRed, idGrupo, 'puedeEliminarGrupo');
      net.groups = net.groups.filter((other) => other !== group);
      // Kept, so that groupById still finds the group by its id.
      net.deletedGroups.push(group);
      // With its members out of the circle, myGroup refuses the deleted group although the lookup
      // finds it.
      for (const id of groupMembers(call.world, group)) leave(call.world, groupCircle(group), id);
    }),

    grupos_modificarOrdenGrupos: method({ idRed: int, idsGrupos: ints }, (call, { idRed, idsGrupos }) => {
      const net = myNet(call, idRed, 'puedeCrearGrupos');
      const ordered = idsGrupos.map((idGrupo) => groupById(call.world, idRed, idGrupo));
      // Named groups come first and the others follow in their old order; the set drops the second
      // mention. With groups 1, 2, 3, 4 and a call for 3, 1 the result is 3, 1, 2, 4.
      net.groups = [...new Set([...ordered, ...net.groups])];
      net.groups.forEach((group, index) => {
        group.orden = index + 1;
      });
    }),

    grupos_abandonarGrupo: method({ ...OF_GROUP, idPersonaEliminada: int, idEquipo: int }, (call, params) => {
      const { idPersonaEliminada: idPersona, idEquipo } = params;
      const { net, group } = groupToLeave(call, params.idRed, params.idGrupo, idPersona === call.me.idPersona);
      if (!isInNet(call.world, net, idPersona)) refuse('La persona no pertenece a la red');
      // NO_TEAM is passed on as no team at all, the form in which a rejected invitation gives up
      // its seats.
      unseat(call.world, net, [group], idPersona, idEquipo === NO_TEAM ? undefined : idEquipo);
    }),

    grupos_equipoAbandonarGrupo: method({ ...OF_GROUP, idEquipo: int }, (call, { idRed, idGrupo, idEquipo }) => {
      const { net, group } = groupToLeave(call, idRed, idGrupo);
      // The keys are copied because unseat may shrink the map. There is no check here for who came
      // with the team; the team's id goes along with each person.
      for (const idPersona of [...group.seats.keys()]) unseat(call.world, net, [group], idPersona, idEquipo);
    }),

    grupos_asignarIdentidadPersonaGrupo: setsIdentity(true),
    grupos_eliminarIdentidadPersonaGrupo: setsIdentity(false),
  },
};
