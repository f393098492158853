/*
 * Builds the plain objects that describe nets and groups, as seen by the person who asks.
 * `shortNetRecord` makes the common part, `netRecord` spreads it and adds the longer fields, and
 * `groupRecord` makes one entry for each group that `myGroups` yields. Favourites, mutes, tags and
 * rights are worked out from `me`, so a record made for one person must not be reused for another.
 */
import type { Call } from '../../core/feature';
import { organisationById } from '../../directory/organisations';
import { namesOf } from '../../directory/personRecord';
import { personById } from '../../directory/persons';
import { groupRights, myGroups, netById, netRights } from './access';
import { type Group, NET_TYPES, type Net } from './model';

type Asking = Pick<Call, 'world' | 'me' | 'origin'>;

// biome-ignore format: a table
const TYPE_NAMES: Record<number, string> = {
  1: 'Entorno', 2: 'Conversación', 3: 'Portafirmas', 4: 'Personal', 5: 'Registro', 6: 'Email', 7: 'Ofimática',
  8: 'Abierta', 9: 'Libreta', 10: 'Encuesta', 11: 'Almacén', 13: 'Telefonía', 14: 'Incidencias', 15: 'Nóminas',
  16: 'Documentación', 17: 'Mailings', 18: 'Financiera', 19: 'Buzón de denuncias', 20: 'Visitas',
};

/**
 * An empty name comes back unchanged, so a net without a picture gets no address at all.
 */
const pictureAddress = ({ origin }: Asking, name: string) =>
  name && `${origin}/redes_getImagen/${name}?TOKEN=__TOKEN__`;

/** A net as lists have it, and as activities, files and notifications embed it. */
export function shortNetRecord(call: Asking, net: Net) {
  // The three state flags come from the single `estado`, so no more than one of them is true. Of
  // `passwords` only its presence goes out, as `estaCifrada`. A tag is kept when it is shared or
  // belongs to `me`, and its owner is left out. Spreading `false` adds nothing, so the fields of
  // one type are absent from the others.
  const { world, me } = call;
  const { idRed, nombre, idTipoRed, idEntorno, idCreador, color1, color2, unidireccionalidad, principal } = net;
  return {
    idRed,
    nombre,
    color1,
    color2,
    unidireccionalidad,
    principal,
    tipoRed: { idTipoRed, nombre: TYPE_NAMES[idTipoRed] },
    entorno: { idEntorno, nombre: organisationById(idEntorno).nombre },
    creador: { idPersona: idCreador, ...namesOf(personById(world, idCreador)) },
    propietario: { idPropietario: net.idPropietario },
    privacidad: { idPrivacidad: net.idPrivacidad },
    estaCifrada: !!net.passwords,
    favorita: net.favouriteOf.has(me.idPersona),
    oculta: net.hiddenBy.has(me.idPersona),
    silenciada: net.mutedBy.has(me.idPersona),
    redDeBaja: net.estado === 1,
    redObsoleta: net.estado === 2,
    redSuspendida: net.estado === 3,
    urlImagen: pictureAddress(call, net.imagen),
    urlImagenPublica: pictureAddress(call, net.imagenPublica),
    tagsObj: net.tags
      .filter(({ compartido, idPersona }) => compartido || idPersona === me.idPersona)
      .map(({ tag, compartido }) => ({ tag, compartido })),
    permisos: netRights(net, me),
    ...(idTipoRed === NET_TYPES.email && { datosEmail: { puedeURLRoundCube: !me.soloLectura } }),
    ...(idTipoRed === NET_TYPES.personal && { personaRedPersonal: { idPersona: idCreador } }),
  };
}

export function netRecord(call: Asking, net: Net) {
  const { idTipoRed, formatoRegistro, incrementalSiguiente, necesitaAutenticacion } = net;
  return {
    ...shortNetRecord(call, net),
    descripcion: net.descripcion,
    identidadesRed: net.identities,
    grupos: myGroups(call, net).map((group) => groupRecord(call, group)),
    ...(idTipoRed === NET_TYPES.registro && { formatoRegistro, incrementalSiguiente }),
    ...(idTipoRed === NET_TYPES.abierta && { necesitaAutenticacion }),
    ...(idTipoRed === NET_TYPES.buzonDeDenuncias && { urlBuzonDenuncias: `${call.origin}/buzon/${net.idRed}` }),
  };
}

/**
 * `seats` and `mutedBy` cover other persons too, so they are taken out and reduced to what
 * concerns `me`. The rest is spread as it is: a field added to `Group` appears in this record
 * unless it is also taken out here.
 */
export function groupRecord({ world, me }: Pick<Call, 'world' | 'me'>, group: Group) {
  const { seats, mutedBy, idIdentidad, ...fields } = group;
  const net = netById(world, group.idRed);
  // Gives a list rather than one identity, so that a missing one can be spread as nothing.
  // `identidadesPersona` therefore has at least the entry 0, the person's own name.
  const identities = (id?: number) => net.identities.filter((identity) => identity.idIdentidad === id);
  return {
    ...fields,
    tipoGrupo: { idTipoGrupo: group.idTipoGrupo },
    notificaciones: !mutedBy.has(me.idPersona),
    identidadesGrupo: identities(idIdentidad),
    identidadesPersona: [
      { idIdentidad: 0, nombre: namesOf(me).nombreCompleto },
      ...identities(seats.get(me.idPersona)?.idIdentidad),
    ],
    permisos: groupRights(net, group, me),
  };
}
