/*
 * Keeps what the app has loaded about nets, and turns each answer into the state fields it
 * changes. Single-net edits pass through `merge` or `change` to `renew`, which works on the list
 * `heldNets` picks: `nets` once loaded, `singleNets` until then. The calendar lists and
 * `netsByType` hold separate records that these edits don't touch. Members, suggestions and
 * passwords are kept by net id, so an answer for one net leaves the others alone.
 */
import { type Cases, defineSlice, typesOf } from '@/core/store/defineSlice';
import { overHeld } from '@/core/utils/overHeld';
import { type Id, sameId } from '@/core/utils/sameId';
import type { ById, MailProviderRecord, NetMembersMatrixRecord, NetRecord, SuggestionRecord } from './records';

type Collection = { idColeccionKV: number; nombre?: string };

export interface NetsState {
  nets: NetRecord[] | null;
  /** Nets that were read one by one while `nets` is not loaded. */
  singleNets: NetRecord[];
  netsToCalendar: NetRecord[] | null;
  resourceNetsToCalendar: NetRecord[] | null;
  netsByType: ById<NetRecord[]> | null;
  /** The file names of the pictures that any net may take. */
  genericImages: string[] | null;
  providers: MailProviderRecord[] | null;
  suggesMembers: ById<NetMembersMatrixRecord<SuggestionRecord>> | null;
  members: ById<NetMembersMatrixRecord> | null;
  netsCollections: (Collection & { id: number; name?: string })[];
  /** By net, in their travelling form. */
  netsEncryptPassword: ById<string>;
}

const initial: NetsState = {
  nets: null,
  singleNets: [],
  netsToCalendar: null,
  resourceNetsToCalendar: null,
  netsByType: null,
  genericImages: null,
  providers: null,
  suggesMembers: null,
  members: null,
  netsCollections: [],
  netsEncryptPassword: {},
};

const without = (nets: NetRecord[], idNet: Id) => nets.filter((net) => !sameId(net.idRed, idNet));

/**
 * An empty `nets` counts as loaded: `??` falls back to `singleNets` only while `nets` is null.
 */
const heldNets = ({ nets, singleNets }: NetsState) => nets ?? singleNets;

/** The stored copy of a net. */
export const findNet = (state: NetsState, idNet: Id) => heldNets(state).find(({ idRed }) => sameId(idRed, idNet));

/** A net that isn't in the list doesn't enter it this way. */
function renew(state: NetsState, idNet: Id, renewed: (net: NetRecord) => NetRecord): Partial<NetsState> {
  // Without this exit, `map` would build a new, equal array for a net that isn't held.
  if (!findNet(state, idNet)) return state;
  const changed = heldNets(state).map((net) => (sameId(net.idRed, idNet) ? renewed(net) : net));
  // The result goes back to the list it came from. Writing it to `nets` while that is null would
  // make a few single nets pass for the whole list.
  return state.nets ? { nets: changed } : { singleNets: changed };
}

const change = (state: NetsState, idNet: Id, fields: Partial<NetRecord>) =>
  renew(state, idNet, (net) => ({ ...net, ...fields }));
const merge = (state: NetsState, { net }: { net?: NetRecord | null }) =>
  net ? renew(state, net.idRed, (held) => overHeld(held, net, ['grupos'])) : state;
const remove = (state: NetsState, { idNet }: { idNet: Id }) =>
  state.nets ? { nets: without(state.nets, idNet) } : state;

const netChanges = {
  NETS_ADD_NET_SUCCESS(state, { net }: { net: NetRecord | null }) {
    if (!net) return state;
    // The new net goes first, and any held copy with the same id is dropped so that it can't
    // appear twice.
    const nets = [net, ...without(heldNets(state), net.idRed)];
    return state.nets ? { nets } : { singleNets: nets };
  },
  NETS_EDIT_NET_SUCCESS: merge,
  // A net is appended only while `nets` is null and no copy is held. With `singleNets` holding net
  // 4, an answer for 7 gives 4 and 7; a second answer for 7 is merged into the held one.
  NETS_GET_BY_ID_SUCCESS: (state, { net }: { net: NetRecord | null }) =>
    !net || state.nets || findNet(state, net.idRed)
      ? merge(state, { net })
      : { singleNets: [...state.singleNets, net] },
  NETS_FAVORITE_SUCCESS: (state, { idNet, favorite }: { idNet: Id; favorite: boolean }) =>
    change(state, idNet, { favorita: favorite }),
  NETS_HIDDEN_SUCCESS: (state, { idNet, hidden }: { idNet: Id; hidden: boolean }) =>
    change(state, idNet, { oculta: hidden }),
  NETS_MUTE_SUCCESS: (state, { idNet, mute }: { idNet: Id; mute: boolean }) =>
    change(state, idNet, { silenciada: mute }),
  // At most one flag ends up true: status 2 sets `redObsoleta` and clears the other two, and a
  // status outside 1 to 3, such as 0, clears all three.
  NETS_UPDATE_NET_STATUS: (state, { idRed, estadoRed }: { idRed: Id; estadoRed: number }) =>
    change(state, idRed, { redDeBaja: estadoRed === 1, redObsoleta: estadoRed === 2, redSuspendida: estadoRed === 3 }),
  NETS_DELETE_NET_SUCCESS: remove,
  NETS_LEAVE_NET_SUCCESS: remove,
} satisfies Cases<typeof initial>;

export const netsSlice = defineSlice(initial, 'NETS_RESET', {
  ...netChanges,
  NETS_GET_SUCCESS: (_, { nets }: { nets: NetRecord[] }) => ({ nets }),
  // A missing, null or 0 `idTipoRed` fills the general calendar list; any other value fills the
  // resource one.
  NETS_GET_NETS_TO_CALENDAR_SUCCESS: (_, { nets, idTipoRed }: { nets: NetRecord[]; idTipoRed?: number | null }) =>
    idTipoRed ? { resourceNetsToCalendar: nets } : { netsToCalendar: nets },
  // Spreading null adds nothing, so the first type to arrive needs no special case.
  NETS_BY_TYPE_SUCCESS: (state, { type, nets }: { type: number; nets: NetRecord[] }) => ({
    netsByType: { ...state.netsByType, [type]: nets },
  }),
  NETS_SERVICE_PROVIDERS_SUCCESS: (_, { providers }: { providers: MailProviderRecord[] }) => ({ providers }),
  NETS_GENERIC_IMAGES_NET_SUCCESS: (_, { images }: { images: string[] }) => ({ genericImages: images }),
  NETS_COLLECTIONS_ENVIRONMENT_SUCCESS: (_, { netsCollections }: { netsCollections: Collection[] }) => ({
    netsCollections: netsCollections.map((entry) => ({ ...entry, id: entry.idColeccionKV, name: entry.nombre })),
  }),
  // `idRed` becomes the key and is left out of the stored matrix, which replaces the net's earlier
  // one whole.
  NETS_MEMBERS_MATRIX_SUCCESS: (state, { idRed, ...matrix }: { idRed: Id } & NetMembersMatrixRecord) => ({
    members: { ...state.members, [idRed]: matrix },
  }),
  NETS_SUGGEST_MEMBERS_MATRIX_SUCCESS: (
    state,
    { idRed, ...matrix }: { idRed: Id } & NetMembersMatrixRecord<SuggestionRecord>,
  ) => ({ suggesMembers: { ...state.suggesMembers, [idRed]: matrix } }),
  NETS_DESENCRYPT_PASSWORD: (state, { idRed, password }: { idRed: Id; password: string }) => ({
    netsEncryptPassword: { ...state.netsEncryptPassword, [idRed]: password },
  }),
  NETS_RESET_DESENCRYPT_PASSWORD: () => ({ netsEncryptPassword: initial.netsEncryptPassword }),
});

/**
 * Taken from `netChanges` alone, so a case added there joins this list, while whole-list loads
 * such as `NETS_GET_SUCCESS` stay out.
 */
export const NET_CHANGES = typesOf(netChanges);
