import type { World } from '../../core/world';
import { type Circle, join, leave } from '../../directory/memberships';

/** `idTipoRed` by name. */
// biome-ignore format: a table
export const NET_TYPES = {
  entorno: 1, conversacion: 2, firma: 3, personal: 4, registro: 5, email: 6, ofimatica: 7, abierta: 8, libreta: 9,
  encuesta: 10, almacen: 11, asterisk: 13, incidencias: 14, nominas: 15, documentacion: 16, mailings: 17,
  financiera: 18, buzonDeDenuncias: 19, visitas: 20,
} as const;

/** `idTipoGrupo` by name. */
// biome-ignore format: a table
export const GROUP_TYPES = {
  conversation: 1, toSign: 8, signed: 9, rejected: 10, documents: 28, spreadsheets: 29, presentations: 30,
  outbox: 48, scheduledVisits: 165, unscheduledVisits: 166, pastVisits: 167,
} as const;

export const GENERAL_GROUP = 1;
/** In place of a team's id: on the person's own account. */
export const NO_TEAM = -1;
export const PRIVACY = { public: 1, private: 2, blocked: 4 };

export type Identity = { idIdentidad: number; nombre: string; imagen?: string };
/** Each of them is in all groups. */
export type NetRole = 'vip' | 'supervisor' | 'blindSupervisor';
/** A person's place in a group. */
export type Seat = { teams: Set<number>; idIdentidad?: number };

const groupDefaults = () => ({
  descripcion: '',
  color: '#999',
  idTipoGrupo: GROUP_TYPES.conversation as number,
  /** The identity that the group speaks with. */
  idIdentidad: undefined as number | undefined,
  usoFormularios: '',
  idFormularioPlantilla: -1 as number | string,
  idsFormulariosPlantillas: [] as (number | string)[],
  formulariosActividades: [] as (number | string)[],
  carpetaObligatoria: false,
  esDeSoporte: false,
  datosSoporte: {} as { idRed?: number; idGrupo?: number; arrayPuntuaciones?: number[] },
  conAcuseDeRecibo: false,
  conEnvioEmailConPublicacionActividades: false,
  /** By person. Those whose invitation is pending have a seat too. */
  seats: new Map<number, Seat>(),
  mutedBy: new Set<number>(),
});

export type Group = { idRed: number; idGrupo: number; nombre: string; orden: number } & ReturnType<
  typeof groupDefaults
>;

const netDefaults = () => ({
  descripcion: '',
  idPropietario: 1,
  idPrivacidad: PRIVACY.private,
  /** 0 active, 1 discontinued, 2 obsolete, 3 suspended. */
  estado: 0,
  unidireccionalidad: false,
  principal: false,
  color1: '#1479BB',
  color2: '#FFFFFF',
  /** File names; empty without a picture. */
  imagen: '',
  imagenPublica: '',
  formatoRegistro: '',
  incrementalSiguiente: 1,
  necesitaAutenticacion: 'all',
  /** A poll whose members get its form and nothing else. */
  onlyForm: false,
  /** Each member of an encrypted net has a password of their own: the hash of its travelling form, by person. */
  passwords: undefined as Map<number, string> | undefined,
  identities: [] as Identity[],
  groups: [] as Group[],
  /** Kept, without members, so that what was published in them can still be described. */
  deletedGroups: [] as Group[],
  /** Seated, but not members until they accept. */
  pending: new Set<number>(),
  roles: new Map<number, NetRole>(),
  favouriteOf: new Set<number>(),
  hiddenBy: new Set<number>(),
  mutedBy: new Set<number>(),
  /** A tag that isn't shared is seen by its author only. */
  tags: [] as { tag: string; idPersona: number; compartido: boolean }[],
});

type Essentials = { idRed: number; idEntorno: number; idTipoRed: number; idCreador: number; nombre: string };
export type Net = Essentials & ReturnType<typeof netDefaults>;
export type NewNet = Essentials & Partial<Net>;

export const netCircle = ({ idRed }: { idRed: number }): Circle => `net:${idRed}`;
export const groupCircle = ({ idRed, idGrupo }: { idRed: number; idGrupo: number }): Circle =>
  `group-of-${idRed}:${idGrupo}`;

export const isSeated = (net: Net, idPersona: number) => net.groups.some(({ seats }) => seats.has(idPersona));

/** Brings the table of memberships in line with a person's seats and role. Call it after changing either. */
export function settle(world: World, net: Net, idPersona: number) {
  if (!isSeated(net, idPersona)) {
    net.pending.delete(idPersona);
    net.roles.delete(idPersona);
  }
  const isMember = isSeated(net, idPersona) && !net.pending.has(idPersona);
  const isOwner = net.idCreador === idPersona;
  const put = (circle: Circle, inside: boolean) =>
    isMember && inside
      ? join(world, circle, idPersona, isOwner ? 'manager' : 'member')
      : leave(world, circle, idPersona);
  put(netCircle(net), true);
  for (const group of net.groups) {
    put(groupCircle(group), isOwner || net.roles.has(idPersona) || group.seats.has(idPersona));
  }
}

export function seat(world: World, net: Net, group: Group, idPersona: number, idEquipo = NO_TEAM) {
  const place = group.seats.get(idPersona) ?? { teams: new Set() };
  place.teams.add(idEquipo);
  group.seats.set(idPersona, place);
  settle(world, net, idPersona);
  return place;
}

/** Takes away what a person has through that team or, without one, the whole seat. */
export function unseat(world: World, net: Net, groups: Group[], idPersona: number, idEquipo?: number) {
  for (const { seats } of groups) {
    const teams = seats.get(idPersona)?.teams;
    if (idEquipo !== undefined) teams?.delete(idEquipo);
    if (idEquipo === undefined || teams?.size === 0) seats.delete(idPersona);
  }
  settle(world, net, idPersona);
}

export function addGroup(world: World, net: Net, fields: { nombre: string } & Partial<Group>): Group {
  const idGrupo = Math.max(0, ...[...net.groups, ...net.deletedGroups].map((group) => group.idGrupo)) + 1;
  const group = { ...groupDefaults(), idRed: net.idRed, idGrupo, orden: idGrupo, ...fields };
  net.groups.push(group);
  seat(world, net, group, net.idCreador);
  for (const idPersona of net.roles.keys()) settle(world, net, idPersona);
  return group;
}

/** The groups that a net of a type is born with, after the general one. */
const OWN_GROUPS: Record<number, [name: string, type: number, color: string][]> = {
  [NET_TYPES.firma]: [
    ['Pendientes de firma', GROUP_TYPES.toSign, '#ffbd00'],
    ['Firmados', GROUP_TYPES.signed, '#62de82'],
    ['Rechazados', GROUP_TYPES.rejected, '#ff7f92'],
  ],
  [NET_TYPES.ofimatica]: [
    ['Documentos', GROUP_TYPES.documents, '#3b6ff4'],
    ['Hojas de cálculo', GROUP_TYPES.spreadsheets, '#62de82'],
    ['Presentaciones', GROUP_TYPES.presentations, '#ff7f92'],
  ],
  [NET_TYPES.email]: [['Buzón de salida', GROUP_TYPES.outbox, '#829aa8']],
  [NET_TYPES.visitas]: [
    ['Visitas programadas', GROUP_TYPES.scheduledVisits, '#3b6ff4'],
    ['Visitas no programadas', GROUP_TYPES.unscheduledVisits, '#ffbd00'],
    ['Histórico de visitas', GROUP_TYPES.pastVisits, '#829aa8'],
  ],
};

export function newNet(world: World, fields: NewNet): Net {
  const net = { ...netDefaults(), ...fields };
  addGroup(world, net, { nombre: 'General' });
  for (const [nombre, idTipoGrupo, color] of OWN_GROUPS[net.idTipoRed] ?? []) {
    addGroup(world, net, { nombre, idTipoGrupo, color });
  }
  return net;
}
