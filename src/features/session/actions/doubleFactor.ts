import { callServer, saveOnServer } from '@/service/callServer';
import type { DoubleFactorDeviceRecord } from '../records';
import { userSlice } from '../userSlice';

const { actions } = userSlice;

export const getDoubleFactor = () =>
  callServer(
    'login_getDobleFactor',
    {},
    {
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
  active
    ? saveOnServer('login_activarDobleFactor', {}, { store: () => actions.USER_ACTIVE_DOUBLE_FACTOR_SUCCESS() })
    : saveOnServer('login_desactivarDobleFactor', {}, { store: () => actions.USER_DESACTIVE_DOUBLE_FACTOR_SUCCESS() });

export const unlinkDoubleFactorDevice = ({ idDobleFactorDevice }: DoubleFactorDeviceRecord) =>
  saveOnServer(
    'login_dobleFactorDesvincularDispositivo',
    { idDobleFactorDevice },
    { store: () => actions.USER_DOUBLE_FACTOR_UNLINK_DEVICE_SUCCESS({ idDevice: idDobleFactorDevice }) },
  );
