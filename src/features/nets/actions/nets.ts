import { isInvalidTokenError } from '@/core/utils/isInvalidTokenError';
import { type Id, sameId } from '@/core/utils/sameId';
import { callServer, saveOnServer } from '@/service/callServer';
import { hasReason } from '@/service/errors/errorTexts';
import { found, holds, newSince } from '@/service/found';
import { withHeadStart } from '@/service/headStart';
import type { Failure } from '@/service/ServiceFailure';
import { groupsSlice } from '../groupsSlice';
import { NET_CHANGES, netsSlice } from '../netsSlice';
import type { MailProviderRecord, NetMembersMatrixRecord, NetRecord, SuggestionRecord } from '../records';
import { unattendedProcessSlice } from '../unattendedProcessSlice';

const { actions } = netsSlice;

type OfNet = { idRed: Id };
type Nets = NetRecord[] | null | undefined;
type Verdict = { res?: unknown } | null | undefined;

export const listOrEmpty = <Item>(list: Item[] | null | undefined) => (Array.isArray(list) ? list : []);
const firstNet = (nets: Nets) => nets?.[0] ?? null;
const isYes = (verdict: Verdict) => !!verdict?.res;

/** Only the common error path notices that the session has run out, and signs the person out. */
const unlessExpired = (failure: Failure) => !isInvalidTokenError(failure);

type NetsQuery = { orden?: number; simplificado?: 0 | 1; paraElegirCalendario?: number | boolean; idTipoRed?: number };

/** The nets offered for a calendar are stored apart, so that they never replace the person's list. */
export const getNets = ({ orden = 1, simplificado = 0, paraElegirCalendario = 0, idTipoRed }: NetsQuery = {}) =>
  callServer<NetRecord[], Nets>(
    'redes_getRedesDePersona',
    { orden, simplificado, paraElegirCalendario, idTipoRed: idTipoRed ?? null },
    {
      pick: listOrEmpty,
      store: (nets) =>
        paraElegirCalendario
          ? actions.NETS_GET_NETS_TO_CALENDAR_SUCCESS({ nets, idTipoRed })
          : actions.NETS_GET_SUCCESS({ nets }),
      keepPushed: NET_CHANGES,
    },
  );

export const netsList = withHeadStart(() => getNets({ simplificado: 1 }));

export const getNetsByType = ({ tipo }: { tipo: number }) =>
  callServer<NetRecord[], Nets>(
    'redes_getRedesDePersona',
    { idTipoRed: tipo },
    { pick: listOrEmpty, store: (nets) => actions.NETS_BY_TYPE_SUCCESS({ type: tipo, nets }) },
  );

/** Its result is null when the net is gone, or no longer the person's. */
export const getNetById = ({ idRed }: OfNet) =>
  callServer(
    'redes_getRedesDeIdsRedes',
    { idsRedes: idRed },
    { pick: firstNet, store: (net) => actions.NETS_GET_BY_ID_SUCCESS({ net }), keepPushed: NET_CHANGES },
  );

/** Whether it is done shows in the net, which is null once it is gone or no longer the person's. */
export const inNet = (idRed: Id, isDone: (net: NetRecord | null) => boolean) => ({
  lookUp: found(getNetById({ idRed }), isDone),
});

export type NewNetParams = {
  idTipoRed: number;
  nombre: string;
  descripcion: string;
  favorita: boolean;
  color1: string;
  color2: string;
  imagen: string | null;
  imagenPublica: string | null;
  idPersonaCreador?: number;
  idEntorno?: number;
  administradaPorGestor?: boolean | 0;
  unidireccionalidad?: boolean | 0;
  identidades?: string;
  idPropietario?: number;
  passwordDeCifrado?: string;
};

/** The caller tells a reasoned refusal, in an alert: that of a mail account is too long for the toast. */
export const addNet = (net: NewNetParams) =>
  saveOnServer(
    'redes_addRed',
    { formatoRegistro: '', incremental: -1, replicadaDe: -1, ...net },
    {
      pick: firstNet,
      store: (added) => actions.NETS_ADD_NET_SUCCESS({ net: added }),
      quiet: hasReason,
      lookUp: found(getNets(), (nets, { before, isMe }) =>
        newSince(before.nets.nets, nets, 'idRed').find(
          ({ nombre, tipoRed, creador }) =>
            nombre === net.nombre && sameId(tipoRed?.idTipoRed, net.idTipoRed) && isMe(creador),
        ),
      ),
    },
  );

export type NetChanges = {
  nombre?: string;
  /** A mail net's travels inside a record. */
  descripcion?: string | { descripcion: string };
  color1?: string;
  color2?: string;
  /** Null takes the picture away. */
  imagen?: string | null;
  imagenPublica?: string | null;
  identidades?: string;
  idsIdentidadesEliminadas?: string;
  setUnidireccionalidad?: boolean;
  unsetUnidireccionalidad?: boolean;
};

const listed = (items?: string) => items?.split(',').filter(Boolean) ?? [];

export const onlyFilled = (params: object) => Object.fromEntries(Object.entries(params).filter(([, value]) => value));

/** `identidades` are items of "id:name:picture", where id 0 is a new one. */
function holdsChanges(net: NetRecord | null, changes: NetChanges) {
  const { nombre, color1, color2, descripcion, imagen, imagenPublica, identidades, idsIdentidadesEliminadas } = changes;
  const identities = net?.identidadesRed ?? [];
  const shows = (address = '', picture?: string | null) =>
    picture === undefined || (picture ? address.includes(picture) : !address);
  return (
    holds(net, { nombre, color1, color2, descripcion: Object(descripcion).descripcion ?? descripcion }) &&
    shows(net?.urlImagen, imagen) &&
    shows(net?.urlImagenPublica, imagenPublica) &&
    !!net?.unidireccionalidad ===
      !!(changes.setUnidireccionalidad || (net?.unidireccionalidad && !changes.unsetUnidireccionalidad)) &&
    listed(identidades).every((item) => identities.some(({ nombre }) => nombre === item.split(':')[1])) &&
    !listed(idsIdentidadesEliminadas).some((id) => identities.some(({ idIdentidad }) => sameId(idIdentidad, id)))
  );
}

const statusOf = ({ redDeBaja, redObsoleta, redSuspendida }: NetRecord) =>
  redDeBaja ? 1 : redObsoleta ? 2 : redSuspendida ? 3 : 0;

const removes = (picture?: string | null) => (picture !== undefined && !picture ? 1 : 0);

export const editNet = (changes: OfNet & NetChanges) =>
  saveOnServer<NetRecord | null | undefined>(
    'redes_updateRed',
    onlyFilled({
      ...changes,
      eliminarImagen: removes(changes.imagen),
      eliminarImagenPublica: removes(changes.imagenPublica),
    }),
    {
      store: (net) => actions.NETS_EDIT_NET_SUCCESS({ net }),
      lookUp: found(getNetById(changes), (net) => holdsChanges(net, changes) && net),
    },
  );

/** Its result is the id of the copy. */
export const cloneNet = ({ idRed }: OfNet) =>
  saveOnServer<Id>(
    'redes_clonarRed',
    { idRed },
    {
      lookUp: found(getNets(), (nets, { before, isMe }) => {
        const original = before.nets.nets?.find((net) => sameId(net.idRed, idRed))?.nombre;
        const added = original ? newSince(before.nets.nets, nets, 'idRed') : [];
        return added.find(({ nombre, creador }) => isMe(creador) && nombre?.includes(original ?? ''))?.idRed;
      }),
    },
  );

export const deleteNet = (params: OfNet & { idEntorno?: number }) =>
  saveOnServer('redes_deleteRed', params, {
    store: () => actions.NETS_DELETE_NET_SUCCESS({ idNet: params.idRed }),
    ...inNet(params.idRed, (net) => !net),
  });

/** Also how a manager removes somebody else, whose own list then keeps the net. */
export const leaveNet = (
  params: OfNet & { idPersonaEliminada?: Id; idEntornoPersonaEliminada?: number; idEquipo?: Id },
) =>
  saveOnServer('redes_abandonarRed', params, {
    store: (_, { user }) =>
      sameId(params.idPersonaEliminada, user.user?.idPersona)
        ? actions.NETS_LEAVE_NET_SUCCESS({ idNet: params.idRed })
        : undefined,
    lookUp: (before) =>
      (sameId(params.idPersonaEliminada, before.user.idPersona)
        ? inNet(params.idRed, (net) => !net)
        : inMembers(params.idRed, (members) => !hasSeat(members, params))
      ).lookUp(before),
  });

export const setFavoriteNet = ({ idRed, favorite }: OfNet & { favorite: boolean }) =>
  saveOnServer(
    favorite ? 'redes_setRedFavorita' : 'redes_setRedNoFavorita',
    { idRed },
    {
      store: () => actions.NETS_FAVORITE_SUCCESS({ idNet: idRed, favorite }),
      ...inNet(idRed, (net) => !!net?.favorita === favorite),
    },
  );

export const setHiddenNet = ({ idRed, hidden }: OfNet & { hidden: boolean }) =>
  saveOnServer(
    hidden ? 'redes_setRedOculta' : 'redes_setRedNoOculta',
    { idRed },
    {
      store: () => actions.NETS_HIDDEN_SUCCESS({ idNet: idRed, hidden }),
      ...inNet(idRed, (net) => !!net?.oculta === hidden),
    },
  );

/** The whole net, or one of its groups. */
export const setMuteNet = ({ idRed, idGrupo, mute }: OfNet & { idGrupo?: Id; mute: boolean }) =>
  saveOnServer(mute ? 'redes_silenciarRed' : 'redes_escucharRed', onlyFilled({ idRed, idGrupo }), {
    store: () =>
      idGrupo
        ? groupsSlice.actions.GROUPS_MUTE_SUCCESS({ idNet: idRed, idGroup: idGrupo, mute })
        : actions.NETS_MUTE_SUCCESS({ idNet: idRed, mute }),
    ...inNet(idRed, (net) => {
      const group = net?.grupos?.find((one) => sameId(one.idGrupo, idGrupo));
      return idGrupo ? !!group && !group.notificaciones === mute : !!net?.silenciada === mute;
    }),
  });

/** Its result tells whether the server took the new state. */
export const updateNetStatus = (params: OfNet & { estadoRed: number }) =>
  saveOnServer('redes_setEstadoRed', params, {
    pick: isYes,
    store: (taken) => (taken ? actions.NETS_UPDATE_NET_STATUS(params) : undefined),
    ...inNet(params.idRed, (net) => !!net && statusOf(net) === params.estadoRed),
  });

/** The caller tells a failure. */
export const checkNetEncryptedPassword = (params: OfNet & { passwordDeCifrado: string }) =>
  callServer('redes_testPasswordDeCifrado', params, { pick: isYes, quiet: unlessExpired });

export const getMembersMatrix = ({ idRed }: OfNet) =>
  callServer<NetMembersMatrixRecord | null>(
    'redes_getMatrix',
    { idRed },
    { store: (matrix) => actions.NETS_MEMBERS_MATRIX_SUCCESS({ ...matrix, idRed }) },
  );

export const getSuggestMembersMatrix = ({ idRed }: OfNet) =>
  callServer<NetMembersMatrixRecord<SuggestionRecord> | null>(
    'redes_getMatrixSugerir',
    { idRed },
    { store: (matrix) => actions.NETS_SUGGEST_MEMBERS_MATRIX_SUCCESS({ ...matrix, idRed }) },
  );

/** The place that a person has in a group, or without one anywhere in the net, through a team or on their own. */
type Seat = { idPersonaEliminada?: Id; idGrupo?: Id; idEquipo?: Id };

export const hasSeat = (members: NetMembersMatrixRecord, { idPersonaEliminada = 0, idGrupo, idEquipo = -1 }: Seat) =>
  Object.entries(members.matrix?.personasPorGrupo ?? {}).some(([group, table]) => {
    const seat = (!idGrupo || sameId(group, idGrupo)) && table?.[idPersonaEliminada];
    return !!seat && (!seat.equipos || idEquipo in seat.equipos);
  });

/** Whether it is done shows among the net's members. */
export const inMembers = (idRed: Id, isDone: (members: NetMembersMatrixRecord) => boolean) => ({
  lookUp: found(getMembersMatrix({ idRed }), (members) => !!members?.matrix && isDone(members)),
});

type RoleChange = OfNet & { idsPersonasModificadas?: Id };

const inRole = (
  { idRed, idsPersonasModificadas = 0 }: RoleChange,
  role: 'supervisores' | 'supervisoresCiegos' | 'vips',
  held: boolean,
) => inMembers(idRed, (members) => !!members.matrix?.[role]?.[idsPersonasModificadas] === held);

export const toggleSupervisorNet = ({ doSupervisor, ...params }: RoleChange & { doSupervisor: boolean }) =>
  saveOnServer(
    doSupervisor ? 'redes_hacerSupervisor' : 'redes_hacerNoSupervisor',
    params,
    inRole(params, 'supervisores', doSupervisor),
  );

export const toggleSupervisorNoReadNet = ({ doSupervisor, ...params }: RoleChange & { doSupervisor: boolean }) =>
  saveOnServer(
    doSupervisor ? 'redes_hacerSupervisorCiego' : 'redes_hacerNoSupervisorCiego',
    params,
    inRole(params, 'supervisoresCiegos', doSupervisor),
  );

export const toggleVIPNet = ({ doVIP, ...params }: RoleChange & { doVIP: boolean }) =>
  saveOnServer(doVIP ? 'redes_hacerVIP' : 'redes_hacerNoVIP', params, inRole(params, 'vips', doVIP));

export const getNetsEnvironmentCollections = ({ idEntorno }: { idEntorno?: number }) =>
  callServer(
    'redes_getColeccionesKVDeEntorno',
    { idEntorno },
    {
      pick: listOrEmpty<{ idColeccionKV: number }>,
      store: (netsCollections) => actions.NETS_COLLECTIONS_ENVIRONMENT_SUCCESS({ netsCollections }),
    },
  );

export type DocumentationLinks = { url?: string; urlBeta?: string };

export const getLinksDocumentationNet = ({ idRed }: OfNet) =>
  callServer<DocumentationLinks | null>('documentacion_getEnlaceRed', { idRed }, { tellsEveryFailure: true });

/** The web mail client, and the cookies ("name=value") that open it. */
export type MailClient = { url?: string; cookies?: string[] };

/** The caller tells a failure. */
export const getNetEmailRoundCubeData = ({ idRed }: OfNet) =>
  callServer(
    'redesEmail_getURLRoundCube',
    { idRed },
    { pick: (data?: { urlRoundCube?: MailClient } | null) => data?.urlRoundCube ?? null, quiet: unlessExpired },
  );

export const getNetServiceProviders = () =>
  callServer(
    'redesEmail_getServersConfs',
    {},
    {
      pick: listOrEmpty<MailProviderRecord>,
      store: (providers) => actions.NETS_SERVICE_PROVIDERS_SUCCESS({ providers }),
    },
  );

export const getGenericNetImages = () =>
  callServer(
    'images_getImagesRedes_Generic',
    {},
    {
      type: 'files',
      pick: listOrEmpty<string>,
      store: (images) => actions.NETS_GENERIC_IMAGES_NET_SUCCESS({ images }),
    },
  );

/**
 * Has the server fetch a financial net's bank movements. Its result names the process, whose progress is pushed.
 * The caller tells a failure.
 */
export const psd2GetMoves = (params: OfNet & { passwordDeCifrado: string }) =>
  callServer('psd2_movimientos2Actividades', params, {
    header: () => ({ 'Id-Desatendido': 'ask', 'Id-Vista-Desatendida': String(Date.now()) }),
    pick: (data?: { idDesatendido?: Id } | null) => data?.idDesatendido,
    store: (idDesatendido) =>
      idDesatendido ? unattendedProcessSlice.actions.UNATTENDED_PROCESS_INIT({ idDesatendido }) : undefined,
    quiet: unlessExpired,
  });

/** The activities slice answers the action type: it clears the marks of that net's, or that group's, activities. */
export const deleteNotificationByNetAndGroup = ({ idRed, idGrupo }: { idRed: Id; idGrupo?: Id }) =>
  saveOnServer(
    'notificaciones_deleteNotificacionesDeIdPersonaIdRedIdGrupo',
    { idRed, idGrupo: idGrupo || 0 },
    {
      store: () => ({
        type: 'ACTIVITIES_DELETE_NOTIFICATIONS_NET_GROUP_SUCCESS',
        data: { idNet: idRed, idGrupo: Number(idGrupo) || undefined },
      }),
    },
  );
