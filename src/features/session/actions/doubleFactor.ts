/*
 * Reads and changes the second step of signing in for the current person. The two readers reduce
 * an answer to a flag or a list and store it in the user slice, and the two writers report their
 * change to the same slice. Unlinking a device reuses the list reader to look up whether the
 * device has gone.
 */
import { callServer, saveOnServer } from '@/service/callServer';
import { found } from '@/service/found';
import type { DoubleFactorDeviceRecord } from '../records';
import { userSlice } from '../userSlice';

const { actions } = userSlice;

export const getDoubleFactor = () =>
  callServer(
    'login_getDobleFactor',
    {},
    {
      // A missing answer counts as false, just as 0 or an absent field does.
      pick: (data?: { dobleFactor?: unknown }) => ({ doubleFactor: !!data?.dobleFactor }),
      store: actions.USER_DOUBLE_FACTOR_SUCCESS,
    },
  );

export const getDoubleFactorDevices = () =>
  callServer(
    'login_dobleFactorGetDispositivos',
    {},
    {
      pick: (data?: { arrayDevices?: DoubleFactorDeviceRecord[] }) => ({ devices: data?.arrayDevices ?? [] }),
      store: actions.USER_DOUBLE_FACTOR_DEVICES_SUCCESS,
    },
  );

export const activeDesactiveDoubleFactor = ({ active }: { active: boolean }) =>
  saveOnServer(
    active ? 'login_activarDobleFactor' : 'login_desactivarDobleFactor',
    {},
    {
      // The answer isn't read: the requested `active` decides which action reaches the store.
      store: () =>
        active ? actions.USER_ACTIVE_DOUBLE_FACTOR_SUCCESS() : actions.USER_DESACTIVE_DOUBLE_FACTOR_SUCCESS(),
      repeatable: true,
    },
  );

export const unlinkDoubleFactorDevice = ({ idDobleFactorDevice }: DoubleFactorDeviceRecord) =>
  saveOnServer(
    'login_dobleFactorDesvincularDispositivo',
    { idDobleFactorDevice },
    {
      store: () => actions.USER_DOUBLE_FACTOR_UNLINK_DEVICE_SUCCESS({ idDevice: idDobleFactorDevice }),
      repeatable: true,
      lookUp: found(
        getDoubleFactorDevices(),
        ({ devices }) => !devices.some((device) => device.idDobleFactorDevice === idDobleFactorDevice),
      ),
    },
  );
