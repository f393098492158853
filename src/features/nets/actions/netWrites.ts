import { onlyFilled } from '@/core/utils/onlyFilled';
import { type Id, sameId } from '@/core/utils/sameId';
import { saveOnServer } from '@/service/callServer';
import { hasReason } from '@/service/errors/errorTexts';
import { found, holds, newSince } from '@/service/found';
import { groupsSlice } from '../groupsSlice';
import { getNetStatus } from '../NetUtils';
import { findNet, netsSlice } from '../netsSlice';
import { writeIdentities } from '../packedTexts';
import type { NetRecord } from '../records';
import { firstNet, getNetById, getNets, inNet, type OfNet } from './nets';

const { actions } = netsSlice;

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

/**
 * `identidades` are items of "id:name:picture", where id 0 is a new one. The server may give a picture back in another
 * form, so an identity counts as changed when it is no longer what it was.
 */
function holdsChanges(net: NetRecord | null, changes: NetChanges, before: NetRecord | undefined) {
  const { nombre, color1, color2, descripcion, imagen, imagenPublica, identidades, idsIdentidadesEliminadas } = changes;
  const identities = net?.identidadesRed ?? [];
  const old = listed(writeIdentities(before?.identidadesRed ?? []));
  const isNew = (item: string) => !old.includes(item);
  const shows = (address = '', picture?: string | null) =>
    picture === undefined || (picture ? address.includes(picture) : !address);
  return (
    holds(net, { nombre, color1, color2, descripcion: Object(descripcion).descripcion ?? descripcion }) &&
    shows(net?.urlImagen, imagen) &&
    shows(net?.urlImagenPublica, imagenPublica) &&
    (!changes.setUnidireccionalidad || !!net?.unidireccionalidad) &&
    (!changes.unsetUnidireccionalidad || !net?.unidireccionalidad) &&
    listed(identidades)
      .filter(isNew)
      .every((item) =>
        identities.some((held) => held.nombre === item.split(':')[1] && isNew(writeIdentities([held]))),
      ) &&
    !listed(idsIdentidadesEliminadas).some((id) => identities.some(({ idIdentidad }) => sameId(idIdentidad, id)))
  );
}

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
      lookUp: found(
        getNetById(changes),
        (net, { before }) => holdsChanges(net, changes, findNet(before.nets, changes.idRed)) && net,
      ),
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
    pick: (verdict?: { res?: unknown }) => !!verdict?.res,
    store: (taken) => (taken ? actions.NETS_UPDATE_NET_STATUS(params) : undefined),
    ...inNet(params.idRed, (net) => !!net && getNetStatus(net).id === params.estadoRed),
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
