/*
 * Builds the server writes that create, edit, copy and delete nets, and those that set marks such
 * as favourite, hidden or muted. The functions hand saveOnServer an endpoint, its parameters and
 * options: `store` turns a result into a slice action, `lookUp` reads from the server whether a
 * write took place, and `repeatable` marks a write that ends in the same state when sent twice.
 * Creating and copying first pass through afterNets, because their look-ups compare the list held
 * before the write with one read later.
 */
import { onlyFilled } from '@/core/utils/onlyFilled';
import type { Id } from '@/core/utils/sameId';
import { type ServerAction, saveOnServer } from '@/service/callServer';
import { hasReason } from '@/service/errors/errorTexts';
import { found, holds, newSince } from '@/service/found';
import { afterReading } from '@/service/soon';
import { groupsSlice } from '../groupsSlice';
import { findNet, netsSlice } from '../netsSlice';
import type { NetRecord } from '../records';
import { firstNet, getNetById, getNets, type OfNet } from './nets';

const { actions } = netsSlice;

/**
 * addNet hands these on as they stand, without onlyFilled, so a null picture stays null in the
 * parameters. They are spread after the defaults there and would win over a default of the same
 * name.
 */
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

/**
 * An empty list counts as held, since only a missing one is falsy. Without a list from before the
 * write, a look-up could not tell a new net from an old one.
 */
const afterNets = <Result>(write: ServerAction<Result>) =>
  afterReading(({ nets }) => !!nets.nets, getNets({ simplificado: 1 }), write);

/** The caller tells a reasoned refusal, in an alert: that of a mail account is too long for the toast. */
export const addNet = (net: NewNetParams) =>
  afterNets(
    saveOnServer(
      'redes_addRed',
      { formatoRegistro: '', incremental: -1, replicadaDe: -1, ...net },
      {
        pick: firstNet,
        // firstNet gives null for an empty answer, so the net handed on here can be null. The
        // look-up below asks for three things at once: absent from the earlier list, created by
        // this person, and of the same name. An older net with that name is therefore not mistaken
        // for the new one.
        store: (added) => actions.NETS_ADD_NET_SUCCESS({ net: added }),
        quiet: hasReason,
        lookUp: found(getNets(), (nets, { before, isMe }) =>
          newSince(before.nets.nets, nets, 'idRed').find(
            (one) => isMe(one.creador) && holds(one, { nombre: net.nombre }),
          ),
        ),
      },
    ),
  );

export type NetChanges = {
  nombre?: string;
  /** A mail net's travels inside a record. */
  descripcion?: string | { descripcion: string };
  color1?: string;
  color2?: string;
  /** Null takes the picture away. */
  imagen?: string | null;
  /**
   * Follows the rule of `imagen`: null or an empty string raises the removal flag, undefined does
   * not.
   */
  imagenPublica?: string | null;
  /** Items of "id:name:picture", where id 0 is a new one. */
  identidades?: string;
  /**
   * The look-up in editNet doesn't check these; it covers only the identities added.
   */
  idsIdentidadesEliminadas?: string;
  /**
   * The direction travels as two opposite flags, so an edit that doesn't touch it can leave both
   * out.
   */
  setUnidireccionalidad?: boolean;
  unsetUnidireccionalidad?: boolean;
};

/** Finds the new identities. Sent once more they would come twice. */
const foundIdentities = (net: OfNet, names: string[]) =>
  found(getNetById(net), (held, { before }) => {
    // Taken from the state before the edit, so an identity that already had the same name doesn't
    // pass for a new one.
    const identities = findNet(before.nets, net.idRed)?.identidadesRed;
    const added = newSince(identities, held?.identidadesRed ?? [], 'idIdentidad');
    // One missing name makes the whole look-up fail. When all are there it yields the net itself,
    // which is what `store` in editNet expects. `every` is true for an empty list, so call this
    // with at least one name.
    return names.every((name) => added.some((one) => holds(one, { nombre: name }))) && held;
  });

/**
 * Absent means unchanged, so a removal needs its own flag: undefined gives 0, 'a.png' gives 0,
 * null and '' give 1.
 */
const removes = (picture?: string | null) => (picture !== undefined && !picture ? 1 : 0);

export function editNet(changes: OfNet & NetChanges) {
  // "0:Ana:a.png,12:Luis:b.png" becomes [['0','Ana','a.png'],['12','Luis','b.png']]; without
  // identities the list is empty.
  const items = changes.identidades?.split(',').map((item) => item.split(':')) ?? [];
  // Keeps the names of new identities only: the example above leaves ['Ana'], as the item with id
  // 12 maps to an empty array.
  const added = items.flatMap(([id, name = '']) => (id === '0' ? name : []));
  return saveOnServer<NetRecord | null | undefined>(
    'redes_updateRed',
    onlyFilled({
      ...changes,
      eliminarImagen: removes(changes.imagen),
      eliminarImagenPublica: removes(changes.imagenPublica),
    }),
    {
      store: (net) => actions.NETS_EDIT_NET_SUCCESS({ net }),
      ...(added.length ? { lookUp: foundIdentities(changes, added) } : { repeatable: true }),
    },
  );
}

/** Its result is the id of the copy. */
export const cloneNet = ({ idRed }: OfNet) =>
  afterNets(
    saveOnServer<Id>(
      'redes_clonarRed',
      { idRed },
      {
        lookUp: found(getNets(), (nets, { before, isMe }) => {
          // The copy is recognised by a name that contains the original's, as 'Club 2' contains
          // 'Club'. If the original isn't in the earlier list there is no name to compare, and
          // nothing is found.
          const original = findNet(before.nets, idRed)?.nombre;
          return newSince(before.nets.nets, nets, 'idRed').find(
            ({ nombre, creador }) => original && nombre?.includes(original) && isMe(creador),
          )?.idRed;
        }),
      },
    ),
  );

/** For who has left or deleted a net, which the server then refuses to do again. */
export const foundNoNet = (net: OfNet) => found(getNetById(net), (held) => !held);

export const deleteNet = (params: OfNet & { idEntorno?: number }) =>
  saveOnServer('redes_deleteRed', params, {
    // The id comes from the request; the server's answer isn't used.
    store: () => actions.NETS_DELETE_NET_SUCCESS({ idNet: params.idRed }),
    repeatable: true,
    lookUp: foundNoNet(params),
  });

/**
 * The wanted state picks the endpoint, so this sets rather than toggles, and a second sending
 * changes nothing more.
 */
export const setFavoriteNet = ({ idRed, favorite }: OfNet & { favorite: boolean }) =>
  saveOnServer(
    favorite ? 'redes_setRedFavorita' : 'redes_setRedNoFavorita',
    { idRed },
    {
      store: () => actions.NETS_FAVORITE_SUCCESS({ idNet: idRed, favorite }),
      repeatable: true,
    },
  );

export const setHiddenNet = ({ idRed, hidden }: OfNet & { hidden: boolean }) =>
  saveOnServer(
    hidden ? 'redes_setRedOculta' : 'redes_setRedNoOculta',
    { idRed },
    {
      store: () => actions.NETS_HIDDEN_SUCCESS({ idNet: idRed, hidden }),
      repeatable: true,
    },
  );

/** The whole net, or one of its groups. */
export const setMuteNet = ({ idRed, idGrupo, mute }: OfNet & { idGrupo?: Id; mute: boolean }) =>
  saveOnServer(mute ? 'redes_silenciarRed' : 'redes_escucharRed', onlyFilled({ idRed, idGrupo }), {
    // An absent or zero idGrupo means the whole net, and the mark then goes to the nets slice
    // instead of the groups slice.
    store: () =>
      idGrupo
        ? groupsSlice.actions.GROUPS_MUTE_SUCCESS({ idNet: idRed, idGroup: idGrupo, mute })
        : actions.NETS_MUTE_SUCCESS({ idNet: idRed, mute }),
    repeatable: true,
  });

/** Its result tells whether the server took the new state. */
export const updateNetStatus = (params: OfNet & { estadoRed: number }) =>
  saveOnServer('redes_setEstadoRed', params, {
    // A missing answer or a falsy `res` counts as a refusal.
    pick: (verdict?: { res?: unknown }) => !!verdict?.res,
    // After a refusal the store keeps the old state, while the caller still gets false as the
    // result.
    store: (taken) => (taken ? actions.NETS_UPDATE_NET_STATUS(params) : undefined),
    repeatable: true,
  });

/** The activities slice answers the action type: it clears the marks of that net's, or that group's, activities. */
export const deleteNotificationByNetAndGroup = ({ idRed, idGrupo }: { idRed: Id; idGrupo?: Id }) =>
  saveOnServer(
    'notificaciones_deleteNotificacionesDeIdPersonaIdRedIdGrupo',
    { idRed, idGrupo: idGrupo || 0 },
    {
      // The whole net is 0 for the server but undefined in this action: Number(undefined) is NaN,
      // which falls through to undefined, while '7' becomes 7.
      store: () => ({
        type: 'ACTIVITIES_DELETE_NOTIFICATIONS_NET_GROUP_SUCCESS',
        data: { idNet: idRed, idGrupo: Number(idGrupo) || undefined },
      }),
      repeatable: true,
    },
  );
