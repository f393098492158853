import { callServer, saveOnServer } from '@/service/callServer';
import { keysValuesNetsSlice, type NetKeysValues } from '../keysValuesNetsSlice';

const { actions } = keysValuesNetsSlice;

const STORE_VALUE = 1;

export const getKeysValuesNet = (params: { idRed: number; idColeccionKV?: number }) =>
  callServer<NetKeysValues | undefined>('redes_getKeyValuesDeIdRed', params, {
    store: (netKeysValues) => actions.KEYS_VALUES_NETS_GET_SUCCESS({ idNet: params.idRed, netKeysValues }),
  });

/** The stored values stay as they were: read them again. */
export const updateKeysValuesNet = (params: { idRed: number; transaccion: string }) =>
  saveOnServer('redes_updateKVRed', params, {
    store: () => actions.KEYS_VALUES_NETS_UPDATE_SUCCESS(),
    repeatable: true,
  });

/** The `transaccion` that stores these keys and values in one collection. */
export function generateTransactionData(idColeccionKV: number, entries: (readonly [key: string, value: string])[]) {
  const data = entries.map(([key, value]) => ({ operacion: STORE_VALUE, key, idColeccionKV, value }));
  return JSON.stringify({ [idColeccionKV]: { operacion: STORE_VALUE, data } });
}
