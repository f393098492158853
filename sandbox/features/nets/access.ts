/*
 * Finds nets and groups and decides what a person may do in them. One map of nets per world is the
 * shared state, and callers change the Net objects in it directly. Plain lookups refuse with a 404
 * when nothing is found; myNet and myGroup build on them, adding membership and, if asked, one
 * named right from netRights or groupRights. Handlers call one of these two before they touch a
 * net. Whether a person belongs is read from the directory's circles, while seats, roles and mutes
 * sit on the nets and groups themselves.
 */
import type { Call } from '../../core/feature';
import { demand, refuse } from '../../core/refusal';
import { defineState, type World } from '../../core/world';
import { membersOf, roleIn } from '../../directory/memberships';
import { hashPassword, type Person } from '../../directory/person';
import { personalNetOf } from '../../directory/personRecord';
import { createDemoNets } from './demoNets';
import {
  GENERAL_GROUP,
  type Group,
  groupCircle,
  NET_TYPES,
  type Net,
  NO_TEAM,
  netCircle,
  newNet,
  PRIVACY,
  unseat,
} from './model';

type Caller = Pick<Call, 'world' | 'me'>;

/** By id. Made on first use, so any feature's seed may read and change them. */
export const allNets = defineState((world) => new Map(createDemoNets(world).map((net) => [net.idRed, net])));

export const netById = (world: World, idRed: number) =>
  allNets(world).get(idRed) ?? refuse('No existe la red', { http: 404 });

/**
 * Deleted groups are found too, after the live ones, so a result does not prove that the group is
 * still in use. It doesn't check membership either; myGroup does.
 */
export function groupById(world: World, idRed: number, idGrupo: number) {
  const { groups, deletedGroups } = netById(world, idRed);
  const isIt = (group: Group) => group.idGrupo === idGrupo;
  return groups.find(isIt) ?? deletedGroups.find(isIt) ?? refuse('No existe el grupo', { http: 404 });
}

/** A team is gone: its members leave the nets with it, or stay there on their own account. */
export function dissolveTeam(world: World, idEquipo: number, membersLeave: boolean) {
  for (const net of allNets(world).values()) {
    for (const group of net.groups) {
      // The seats are copied first, because unseat may take entries out of the map while the loop
      // runs.
      for (const [idPersona, { teams }] of [...group.seats]) {
        if (!teams.has(idEquipo)) continue;
        // This has to happen before unseat takes the team away: with NO_TEAM added, the person
        // still has a hold on the seat once the team's own hold is gone.
        if (!membersLeave) teams.add(NO_TEAM);
        unseat(world, net, [group], idPersona, idEquipo);
      }
    }
  }
}

export const netMembers = (world: World, net: Net) => membersOf(world, netCircle(net));
export const groupMembers = (world: World, group: Group) => membersOf(world, groupCircle(group));
/**
 * Asks the circle, not the seats: an invited person has seats already while the invitation is
 * pending.
 */
export const isInNet = (world: World, net: Net, idPersona: number) => !!roleIn(world, netCircle(net), idPersona);
export const isInGroup = (world: World, group: Pick<Group, 'idRed' | 'idGrupo'>, idPersona: number) =>
  !!roleIn(world, groupCircle(group), idPersona);

/** The members of a group who have muted neither it nor its net. */
export const listenersOf = (world: World, group: Group) =>
  groupMembers(world, group).filter((id) => !group.mutedBy.has(id) && !netById(world, group.idRed).mutedBy.has(id));

/** Made when it is first needed: an organisation may have thousands of persons. */
export function personalNet({ world, me }: Caller) {
  const idRed = personalNetOf(me);
  const fields = { idEntorno: me.idEntorno, idCreador: me.idPersona, idTipoRed: NET_TYPES.personal };
  const net = allNets(world).get(idRed) ?? newNet(world, { ...fields, idRed, nombre: 'Mi Quelva' });
  // Setting a net that was there already changes nothing, not even its place in the map's order.
  allNets(world).set(idRed, net);
  return net;
}

export function myNets(call: Caller) {
  // Called for its effect: the personal net must be in the map before the map is listed.
  personalNet(call);
  return [...allNets(call.world).values()].filter((net) => isInNet(call.world, net, call.me.idPersona));
}

export const myGroups = ({ world, me }: Caller, net: Net) =>
  net.groups.filter((group) => isInGroup(world, group, me.idPersona));

/**
 * Read-only persons manage nothing, not even a net they created. Of the roles only 'supervisor'
 * counts, so a 'blindSupervisor' gets no management rights here.
 */
const manages = (net: Net, me: Person) =>
  !me.soloLectura && (net.idCreador === me.idPersona || net.roles.get(me.idPersona) === 'supervisor');

/** The net record's `permisos`, which methods check too. */
export function netRights(net: Net, me: Person) {
  const writes = !me.soloLectura;
  // Narrower than manages: a supervisor may edit the net's data and add groups, but deleting,
  // cloning and transferring stay with the creator.
  const owns = writes && net.idCreador === me.idPersona;
  const isPersonal = net.idTipoRed === NET_TYPES.personal;
  const isOrdinary = !isPersonal && net.idTipoRed !== NET_TYPES.entorno;
  // In a blocked net the creator can still manage groups, yet nobody may invite or suggest people.
  const isOpenToPeople = isOrdinary && net.idPrivacidad !== PRIVACY.blocked;
  return {
    puedeCrearTareasAutomaticas: writes && me.interno,
    puedeModificarDatosRed: manages(net, me),
    puedeEliminarRed: owns && isOrdinary,
    puedeCrearGrupos: manages(net, me),
    puedeAbandonarRed: isOrdinary && net.idCreador !== me.idPersona,
    puedeClonarRed: owns && isOrdinary,
    puedeInvitar: manages(net, me) && isOpenToPeople,
    puedeSugerirInvitacion: writes && me.interno && !manages(net, me) && isOpenToPeople,
    puedeTransferirRed: owns && isOrdinary,
    puedeVerInformacionRed: true,
    puedeHacerFavorita: true,
    puedeMarcarRedComoLeida: true,
    puedeObtenerEnlaceRed: !isPersonal,
    puedeOcultarRed: isOrdinary,
    puedeSilenciarRed: !isPersonal,
    puedeCrearTags: writes,
    puedeCrearTagsCompartidos: manages(net, me),
    ...(net.idTipoRed === NET_TYPES.encuesta && { encuesta: { abrirSoloFormulario: net.onlyForm && !owns } }),
  };
}

/** The group record's `permisos`. */
export function groupRights(net: Net, group: Group, me: Person) {
  // Any state but 0 stops writing in the groups, whereas netRights doesn't look at the state at
  // all.
  const writes = !me.soloLectura && net.estado === 0;
  // In a one-way net a plain member needs an identity on their own seat; it isn't enough that the
  // group has one.
  const speaks = !net.unidireccionalidad || manages(net, me) || !!group.seats.get(me.idPersona)?.idIdentidad;
  return {
    puedePublicar: writes && speaks,
    puedeEliminarGrupo: manages(net, me) && group.idGrupo !== GENERAL_GROUP,
    puedeModificarDatosGrupo: manages(net, me),
    puedeCrearCarpetas: writes,
    puedeUsarPlantillasActividades: writes && me.interno,
    puedeBloquearActividades: writes,
  };
}

/** A net that the caller is in, and has that right in; or a refusal. */
export function myNet(call: Caller, idRed: number, right?: keyof ReturnType<typeof netRights>) {
  // The caller's own personal net may not exist yet, so it is made here instead of being refused
  // as unknown.
  const net = idRed === personalNetOf(call.me) ? personalNet(call) : netById(call.world, idRed);
  demand(isInNet(call.world, net, call.me.idPersona) && (!right || netRights(net, call.me)[right]));
  return net;
}

/** The same for a group. */
export function myGroup(call: Caller, idRed: number, idGrupo: number, right?: keyof ReturnType<typeof groupRights>) {
  const net = myNet(call, idRed);
  const group = groupById(call.world, idRed, idGrupo);
  // The right is looked up in groupRights, not netRights. Membership of the net alone is not
  // enough, as a group may hold fewer people.
  demand(isInGroup(call.world, group, call.me.idPersona) && (!right || groupRights(net, group, call.me)[right]));
  return { net, group };
}

/** Whether the net is plain, or the call brings the caller's password, in "crypted-pass" or `passwordDeCifrado`. */
export function isUnlocked({ me, headers, raw }: Pick<Call, 'me' | 'headers' | 'raw'>, net: Net) {
  // Undefined for a person without a password, which no hash equals, so the net stays locked for
  // them. An empty map still counts as encrypted; only a net with no map at all is plain.
  const right = net.passwords?.get(me.idPersona);
  const given = [headers['crypted-pass'], raw.passwordDeCifrado];
  return !net.passwords || given.some((key) => typeof key === 'string' && hashPassword(key) === right);
}

export function demandPassword(call: Call, net: Net) {
  if (!isUnlocked(call, net)) refuse('Contraseña de cifrado incorrecta');
}
