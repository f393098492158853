/*
 * Holds the server's fixed lists for the pickers and forms that need them. Each success action
 * supplies the field of its own list: the net types are filtered first, the moods get the special
 * ones in front, and the languages leave the state untouched. `ENTITIES_RESET` makes the lists
 * absent again.
 */
import { getSpecialMoods, type Mood } from '@/components/ui/EntitiesUtils';
import { defineSlice } from '@/core/store/defineSlice';
import type {
  GroupTypeRecord,
  LanguageRecord,
  NetTypeRecord,
  OwnerTypeRecord,
  PhoneCodeRecord,
  TimeZoneRecord,
} from './records';

/** The environment's fixed lists. Each is absent until a screen has asked for it. */
export interface EntitiesState {
  timeZones?: TimeZoneRecord[];
  /**
   * Epoch milliseconds by the device's clock, set together with `timeZones`.
   */
  updatedTimeZonesTimestamp?: number;
  /**
   * Only the creatable types; the full list goes to whoever dispatched the read.
   */
  typesOfNets?: NetTypeRecord[];
  typesOfOwners?: OwnerTypeRecord[];
  typesOfGroups?: GroupTypeRecord[];
  phoneCodes?: PhoneCodeRecord[];
  moods?: Mood[];
}

/** Conversation, signature, e-mail, office documents and documentation. */
const CREATABLE_NET_TYPES = [2, 3, 6, 7, 16];

const initial: EntitiesState = {};

export const entitiesSlice = defineSlice(initial, 'ENTITIES_RESET', {
  ENTITIES_GET_TIMEZONES_SUCCESS: (_, timeZones: TimeZoneRecord[]) => ({
    timeZones,
    updatedTimeZonesTimestamp: Date.now(),
  }),
  // `Number` lets an id that comes as text, such as "16", match as well. An undefined answer
  // leaves the field undefined, the same as not loaded.
  ENTITIES_GET_TYPES_NETS_SUCCESS: (_, types: NetTypeRecord[] | undefined) => ({
    typesOfNets: types?.filter(({ idTipoRed }) => CREATABLE_NET_TYPES.includes(Number(idTipoRed))),
  }),
  ENTITIES_GET_TYPES_OWNERS_SUCCESS: (_, typesOfOwners: OwnerTypeRecord[]) => ({ typesOfOwners }),
  ENTITIES_GET_TYPES_GROUPS_SUCCESS: (_, typesOfGroups: GroupTypeRecord[]) => ({ typesOfGroups }),
  ENTITIES_GET_PHONE_CODES_SUCCESS: (_, phoneCodes: PhoneCodeRecord[]) => ({ phoneCodes }),
  ENTITIES_USE_MOODS_SUCCESS: (_, phrases: Mood[]) => ({ moods: [...getSpecialMoods(), ...phrases] }),
  // The languages only go to whoever asked for them.
  ENTITIES_GET_LAG_SUCCESS: (state, _languages: LanguageRecord[]) => state,
});
