import { defineSlice } from '@/core/store/defineSlice';

export interface KeyValueCollectionRecord {
  nombre?: string;
  keysValues?: Record<string, string>;
  keysDescripciones?: Record<string, string>;
  /** Each key's place in the display order. */
  keysOrdenes?: Record<string, number>;
}

/** By collection id. */
export type NetKeysValues = Partial<Record<number, KeyValueCollectionRecord>>;

export interface KeysValuesNetsState {
  /** By net id. */
  keysValues: Partial<Record<number, NetKeysValues & { updatedAt: number }>>;
  /** True from a successful update until the next read. */
  updatedData: boolean | null;
}

const initial: KeysValuesNetsState = { keysValues: {}, updatedData: null };

export const keysValuesNetsSlice = defineSlice(initial, 'KEYS_VALUES_NETS_RESET', {
  KEYS_VALUES_NETS_GET_SUCCESS: (
    state,
    { idNet, netKeysValues }: { idNet: number; netKeysValues?: NetKeysValues },
  ) => ({
    keysValues: { ...state.keysValues, [idNet]: { ...netKeysValues, updatedAt: Date.now() } },
    updatedData: false,
  }),
  KEYS_VALUES_NETS_UPDATE_SUCCESS: () => ({ updatedData: true }),
});
